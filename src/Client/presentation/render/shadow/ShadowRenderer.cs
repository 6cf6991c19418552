using System.Numerics;

namespace Client;

/// <summary>Matrices that lay bodies flat on a plane or mirror them. They take columns: the first row gives x.</summary>
public static class ShadowRenderer
{
    /// <summary>Lays points down on a plane, along the light.</summary>
    /// <param name="D">The plane holds the points p with p · normal + D = 0.</param>
    /// <param name="lightDir">Towards the light, or its place.</param>
    /// <param name="pointFlag">0 for a light that shines the same way everywhere, 1 for one with a place.</param>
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

    /// <summary>Mirrors points at a plane.</summary>
    /// <param name="plane">Its normal, and the distance as above.</param>
    [ForScripts] public static void CalculateReflectionMatrix(ref Matrix4x4 reflectionMat, Vector4 plane)
    {
        reflectionMat = Matrix4x4.Identity;
        for (var row = 0; row < 3; row++)
        {
            for (var column = 0; column < 4; column++) reflectionMat[row, column] -= 2 * plane[row] * plane[column];
        }
    }
}
