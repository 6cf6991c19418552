namespace Client;

// How loud the player wants music, effects and voices, each from 0 to 1.
public sealed partial class SettingManager
{
    const string MusicKey = "soundvoice1", EffectKey = "soundvoice2", VoiceKey = "soundvoice3";
    const string MusicSwitchKey = "bgsoundkey", EffectSwitchKey = "effectsoundkey";
    const int Close = 2;
    const float UsualVolume = 0.5f;
    const float Audible = 0.01f;

    public float getSoundMusic() => Preferences.GetFloat(MusicKey, UsualVolume);
    public float getSoundEffect() => Preferences.GetFloat(EffectKey, UsualVolume);
    public float getSoundVoice() => Preferences.GetFloat(VoiceKey, UsualVolume);

    public void setSoundMusic(float volume)
    {
        Preferences.SetFloat(MusicKey, volume);
        SoundManager.Instance.onSoundBgSoundVolumChane();
    }

    public void setSoundEffect(float volume)
    {
        Preferences.SetFloat(EffectKey, volume);
        SoundManager.Instance.onSoundEffectSoundVolumChane();
    }

    public void setSoundVoice(float volume)
    {
        Preferences.SetFloat(VoiceKey, volume);
        SoundManager.Instance.onSoundRoleSoundVolumChane();
    }

    public bool getBgSoundOpen() => Preferences.GetInt(MusicSwitchKey) != Close || getSoundMusic() > Audible;
    public bool getEffectSoundOpen() => Preferences.GetInt(EffectSwitchKey) != Close || getSoundEffect() > Audible;
    public bool getRoleSoundOpen() => getSoundVoice() > Audible;
}
