namespace Client;

/// <summary>Makes each child node grow taller and shrink again, at its own pace.</summary>
public sealed class SceneDynamicEffect : WoxComponent
{
    protected override void onCreated()
    {
        foreach (var child in Node.Children) child.Add<SceneDynamicScaleAction>();
    }
}
