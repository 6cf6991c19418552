namespace Client;

/// <summary>The touches of the home city.</summary>
public sealed class BuildingUITouch : BaseMapDrag
{
    const float Nearest = 20, Widest = 60;

    public override float CheckFieldOfView(float fov) => Math.Clamp(fov, Nearest, Widest);
}
