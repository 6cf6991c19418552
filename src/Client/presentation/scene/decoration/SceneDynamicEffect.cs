namespace Client;

/// <summary>Makes each child node rise and sink at its own pace.</summary>
public sealed class SceneDynamicEffect : WoxComponent
{
    protected override void onCreated()
    {
        foreach (var child in Node.Children) child.Add<SceneDynamicScaleAction>();
    }
}
