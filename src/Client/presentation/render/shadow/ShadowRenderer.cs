namespace Client;

/// <summary>
/// Creates matrices that project points onto a plane, or reflect points across a plane. The matrices are for column vectors, so their first row
/// calculates X.
/// </summary>
public static class ShadowRenderer
{
    /// <summary>Creates a matrix that projects points onto a plane, along the direction of the light.</summary>
    /// <param name="D">The plane contains the points p with p · normal + D = 0.</param>
    /// <param name="lightDir">The direction towards the light, or the position of a point light.</param>
    /// <param name="pointFlag">0 for a directional light, 1 for a point light.</param>
    public static Matrix4x4 UpdateShadowMatrix(Vector3 planeNormal, float D, Vector3 lightDir, float pointFlag)
    {
        var (plane, light) = (new Vector4(planeNormal, D), new Vector4(lightDir, pointFlag));
        var matrix = Matrix4x4.Identity * Vector4.Dot(plane, light);
        for (var row = 0; row < 4; row++)
        {
            for (var column = 0; column < 4; column++) matrix[row, column] -= light[row] * plane[column];
        }
        return matrix;
    }

    /// <summary>Creates a matrix that reflects points across a plane.</summary>
    /// <param name="plane">X, Y and Z are the plane's normal. W is the value D, as in <see cref="UpdateShadowMatrix"/>.</param>
    [ForScripts] public static void CalculateReflectionMatrix(ref Matrix4x4 reflectionMat, Vector4 plane)
    {
        reflectionMat = Matrix4x4.Identity;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 4; column++) reflectionMat[row, column] -= 2 * plane[row] * plane[column];
        }
    }
}
