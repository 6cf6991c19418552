namespace Shared;

[NotForScripts]
static class FigureSoundDefine
{
    /// <summary>Animation files use these names for sounds that depend on the figure, such as the swing of its weapon.</summary>
    public const string Swing = "swing", GreatSwing = "swing_great", Shot = "shot", Hit = "hit", Step = "step";

    public const string CannonShot = "shot_cannon";
}
