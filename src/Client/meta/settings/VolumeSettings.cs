namespace Client;

/// <summary>
/// The three volume sliders of a settings page. The music's volume changes while the player drags the slider, the other volumes only when the drag
/// ends.
/// </summary>
sealed class VolumeSettings
{
    readonly UISlider m_musicslider;
    readonly UISlider m_soundslider;
    readonly UISlider m_voiceslider;

    /// <param name="isTried">Whether a sample is played after the player has changed the volume of effects or voices.</param>
    public VolumeSettings(Node page, bool isTried)
    {
        var settings = SettingManager.Instance;
        m_musicslider = SliderOf(page, "musicNode");
        m_soundslider = SliderOf(page, "soundNode");
        m_voiceslider = SliderOf(page, "voiceNode");
        m_musicslider.Changed += settings.setSoundMusic;
        m_soundslider.DragEnd += volume =>
        {
            settings.setSoundEffect(volume);
            if (isTried) SoundManager.Instance.playUIEffectSound(SoundDefine.SOUND_UI_EFFECT_SET);
        };
        m_voiceslider.DragEnd += volume =>
        {
            settings.setSoundVoice(volume);
            if (isTried) SoundManager.Instance.playRoleSound(SoundDefine.SOUND_ROLE_EFFECT_SET, null);
        };
    }

    public void Load()
    {
        var settings = SettingManager.Instance;
        m_musicslider.Value = settings.getSoundMusic();
        m_soundslider.Value = settings.getSoundEffect();
        m_voiceslider.Value = settings.getSoundVoice();
    }

    static UISlider SliderOf(Node page, string row) => page.Child(row + "/barbg/bar").Get<UISlider>()!;
}
