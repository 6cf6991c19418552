namespace Client;

public sealed class QorButtonSound : WoxComponent, ITouchable
{
    const string m_defaultsoundfile = "click.mp3";

    /// <summary>Empty for the default click.</summary>
    [Authored] public string p_soundfile = "";

    void ITouchable.OnClick()
    {
        if (IsLive) GameInterface.p_soundmgr?.playUIEffectSound(p_soundfile.Length > 0 ? p_soundfile : m_defaultsoundfile);
    }
}
