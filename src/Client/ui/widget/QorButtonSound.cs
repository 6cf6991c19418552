namespace Client;

public sealed class QorButtonSound : WoxComponent, ITouchable
{
    const string m_defaultsoundfile = "click.mp3";

    /// <summary>The sound file. Empty for the default sound.</summary>
    [Authored] public string p_soundfile = "";

    void ITouchable.OnClick()
    {
        if (IsLive) GameInterface.p_soundmgr?.playUIEffectSound(p_soundfile.Length > 0 ? p_soundfile : m_defaultsoundfile);
    }
}
