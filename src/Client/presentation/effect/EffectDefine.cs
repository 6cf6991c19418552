/*
 * Holds the states that a BaseEffect passes through and the names by which code finds its nodes.
 * RUBBISH is the final state of an object: EffectManager.update then gives it to the pool's
 * dispose.
 */
namespace Client;

public static class EffectDefine
{
    public const int LOADING = 1;
    public const int LOADED = 2;
    /// <summary>
    /// Set while assets are still loading: OnLoaded then plays the effect immediately.
    /// </summary>
    public const int LOADED_TOPLAY = 3;
    public const int RUNNING = 5;
    public const int END = 6;
    public const int RUBBISH = 7;
    public const int PAUSE = 8;
    public const int CACHED = 9;
    public const int CACHED_WAITPLAY = 10;
    public const int LOADED_TOCACHE = 103;

    // Names of nodes that code looks up in an effect.
    public const string UIEFFECT_CODE_LASER_POINT = "code_tag_laser_point";
    public const string UIEFFECT_CODE_LASER = "code_tag_laser";
    public const string UIEFFECT_SHOW_LEVEL = "code_tag_level";
    public const string EFFECT_BILLBOARD = "code_tag_billboard";
    public const string EFFECT_BILLBOARD_POINT = "code_tag_billboard_p";

    public const string UI_DIANJI_ONCE = "UI_dianji";
    public const string UI_DIANJI_KEEP = "UI_dianji";
}
