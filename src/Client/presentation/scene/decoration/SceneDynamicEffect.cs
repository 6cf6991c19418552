namespace Client;

/// <summary>Makes every node right below it rise and sink in its own time.</summary>
public sealed class SceneDynamicEffect : WoxComponent
{
    protected override void onCreated()
    {
        base.onCreated();
        foreach (var child in Node.Children) child.Add<SceneDynamicScaleAction>();
    }
}
