namespace Client;

// A plane in the world that faces the camera and fills the screen. Scripts set it up.
public sealed partial class CaptureBG
{
    static readonly Vector2[] corners = [Vector2.Zero, Vector2.UnitX, Vector2.UnitY, Vector2.One];

    public Node? m_kScreenPlane;
    public Material? m_kRenderMaterial;
    public Action? FinishFunc;

    /// <summary>The distance from the camera to the plane.</summary>
    public float Distance = 1;

    public Node? GetPlane() => m_kScreenPlane;

    public void SetAlpha(float _fAlpha) => m_kRenderMaterial?.Set("_alpha", _fAlpha);

    public void Clear() => m_kScreenPlane?.Active = false;

    /// <summary>Returns the corners of the screen in the plane's local space: lower left, lower right, upper left, upper right.</summary>
    public Vector3[] CalcVerts()
    {
        if (m_kScreenPlane is null || CameraManager.Instance.GetWorldCamera() is not { } camera) return [];
        var view = camera.View;
        return Array.ConvertAll(corners, corner =>
        {
            var ray = view.Ray(corner * view.Size);
            var depth = Vector3.Dot(ray.Direction, Vector3.Transform(Vector3.UnitZ, camera.Node.Rotation));
            return m_kScreenPlane.ToLocal(view.Eye + ray.Direction * (Distance / depth));
        });
    }

    [ForScripts] public Mesh CreateScreenPlaneMesh() => Quad(CalcVerts(), corners);

    [ForScripts] public static Mesh CreatePlaneMesh() => Quad(
        [new Vector3(1, 0, 1), new Vector3(1, 0, -1), new Vector3(-1, 0, 1), new Vector3(-1, 0, -1)],
        [Vector2.One, Vector2.UnitX, Vector2.UnitY, Vector2.Zero]);

    static Mesh Quad(Vector3[] places, Vector2[] uvs) => new("screen plane",
        [.. places.Zip(uvs, (place, uv) => new Vertex { Position = place, Uv = uv, Color = Color.White, Glow = 255 })],
        places.Length == 4 ? [0, 2, 1, 1, 2, 3] : []);
}
