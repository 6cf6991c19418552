/*
 * Gives code one set of compile-time constants for the layer names, so that it need not repeat the
 * texts. A name matches a layer only if the text is identical, so correcting a spelling here alone
 * would break the match with the assets. Character and CharacterEffect each have variants prefixed
 * with Black_ and Ignor_.
 */
namespace Client;

/// <summary>The names of the scene layers. Scene assets contain exactly these texts, including the misspellings.</summary>
public static class LayerDefine
{
    public const string UI = "UI";
    public const string CHARACTER = "Character";
    public const string CHARACTER_EFFECT = "CharacterEffect";
    public const string UI_MODEL = "UIModel";
    public const string UI_EFFECT = "UIEffect";
    public const string SCENE_REFRACTION = "SceneRefraction";
    public const string SCENE_EFFECT = "SceneEffect";
    public const string BLACK_CHARACTER = "Black_Character";
    public const string BLACK_CHARACTER_EFFECT = "Black_CharacterEffect";
    public const string IGNOR_CHARACTER = "Ignor_Character";
    public const string IGNOR_CHARACTER_EFFECT = "Ignor_CharacterEffect";
    public const string DEFAULT = "Default";
    public const string GOUND = "Gound";
    public const string POSTEFFECT_SCENE = "PostEffectScene";
    public const string BUILDING = "Building";
    public const string IGNOR_BUILDING = "Ignor_Building";
    public const string CROP = "Crop";
    public const string ZOMBIE = "Zombie";
}
