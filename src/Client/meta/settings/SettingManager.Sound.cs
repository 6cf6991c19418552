/*
 * Stores three separate volumes and tells SoundManager after each change. Until a volume is
 * stored, its getter returns the default from SettingDefine. Whether a sound counts as on is
 * derived from these volumes and, for music and effects, also from the tags in SettingData.
 */
using static Client.SettingDefine;

namespace Client;

// The volumes of music, effects and voices, each from 0 to 1.
public sealed partial class SettingManager
{
    public float getSoundMusic() => Preferences.GetFloat(SOUNDVOICE1, SettingSoundOrigionValue);
    public float getSoundEffect() => Preferences.GetFloat(SOUNDVOICE2, SettingEffectSoundOrigionValue);
    public float getSoundVoice() => Preferences.GetFloat(SOUNDVOICE3, SettingVioceSoundOrigionValue);

    public void setSoundMusic(float volume)
    {
        // Store first: the call to SoundManager carries no volume, so the new one must already be
        // readable.
        Preferences.SetFloat(SOUNDVOICE1, volume);
        SoundManager.Instance.onSoundBgSoundVolumChane();
    }

    public void setSoundEffect(float volume)
    {
        Preferences.SetFloat(SOUNDVOICE2, volume);
        SoundManager.Instance.onSoundEffectSoundVolumChane();
    }

    public void setSoundVoice(float volume)
    {
        Preferences.SetFloat(SOUNDVOICE3, volume);
        SoundManager.Instance.onSoundRoleSoundVolumChane();
    }

    /// <summary>
    /// Either condition is enough, so this is false only with the tag at CLOSE and a volume of 0.01
    /// or less.
    /// </summary>
    public bool getBgSoundOpen() => m_data.getBgSoundTag() == SettingOpenTag.OPEN || getSoundMusic() > SettingSoundOpenValue;
    public bool getEffectSoundOpen() => m_data.getEffectSoundTag() == SettingOpenTag.OPEN || getSoundEffect() > SettingSoundOpenValue;
    /// <summary>
    /// Voices have no tag, so the volume alone decides: 0.5 is on, 0 is off.
    /// </summary>
    public bool getRoleSoundOpen() => getSoundVoice() > SettingSoundOpenValue;

    /// <summary>The language of the voices.</summary>
    [ForScripts] public int getSoundChoose() => Preferences.GetInt(SOUNDLAN);
    [ForScripts] public void setSoundChoose(int language) => Preferences.SetInt(SOUNDLAN, language);
}
