namespace Client;

/// <summary>Writes a value into the material of its node's texture in every frame, so that animations can change this value.</summary>
public sealed class UIMaterialModifyer : Component
{
    [Authored] public float value;
    /// <summary>The name of the shader property.</summary>
    [Authored] public string argName = "";

    UITexture? _tex;

    protected override void OnStart() => _tex = Node.Get<UITexture>();

    protected override void OnUpdate()
    {
        if (_tex is not { Source: Material material } || material.GetFloat(argName) == value) return;
        material.Set(argName, value);
        _tex.Repaint();
    }
}
