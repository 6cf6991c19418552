namespace Engine;

/// <summary>The layers of nodes. Cameras select the layers that they draw. Scripts and data use these names, including their misspellings.</summary>
public enum Layer
{
    Default,
    UI,
    UIModel,
    UIEffect,
    PostEffectScene,
    Character,
    CharacterEffect,
    Ignor_Character,
    Ignor_CharacterEffect,
    Ignor_Building,
    Black_Character,
    Black_CharacterEffect,
    SceneEffect,
    SceneRefraction,
    Building,
    Zombie,
    Crop,
    Gound,
}

public static class Layers
{
    public const uint All = uint.MaxValue;

    public const uint World = All & ~(1u << (int)Layer.UI | 1u << (int)Layer.UIEffect);

    public static uint Mask(params ReadOnlySpan<Layer> layers)
    {
        uint mask = 0;
        foreach (var layer in layers) mask |= 1u << (int)layer;
        return mask;
    }

    public static bool Contains(this uint mask, Layer layer) => (mask & (1u << (int)layer)) != 0;
}
