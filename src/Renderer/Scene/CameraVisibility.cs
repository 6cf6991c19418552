namespace Renderer;

/// <summary>Finds cameras that have nothing to show, such as the interface's camera while no model is in front of it.</summary>
static class CameraVisibility
{
    public static bool SeesNothing(this RenderScene scene, Camera camera)
    {
        if (camera.Clear == ClearKind.Sky || camera.Clear == ClearKind.Color && camera.Background != Engine.Color.Black) return false;
        var sight = new VisibilityFilter(camera.CullingMask);
        foreach (var view in scene.Views)
        {
            if (sight.Includes(view.Node)) return false;
        }
        foreach (var effect in scene.Effects)
        {
            if (sight.Includes(effect.Node)) return false;
        }
        return true;
    }
}
