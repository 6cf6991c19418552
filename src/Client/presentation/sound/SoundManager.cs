namespace Client;

/// <summary>Music, effects and voices.</summary>
public sealed partial class SoundManager : BaseManager<SoundManager>
{
    const string Sources = "AudioLoad/Audio/";

    SoundSource? scene;
    string place = "";

    /// <summary>The volumes are those that the player chose.</summary>
    public bool IsVolumeSet { get; private set; }

    public void init() => scene = World.Current.Find(Sources + "SceneSoundSource")?.Get<SoundSource>();

    public void InitSoundVolumAfterData() => IsVolumeSet = true;

    /// <summary>The music of a window, in place of the scene's own; none brings that back.</summary>
    public void PlayUISceneSound(string soundFile)
    {
        if (soundFile.Length > 0) Play(soundFile);
        else playSceneSound();
    }

    /// <summary>Goes back to the music of the place.</summary>
    public void playSceneSound()
    {
        if (place.Length > 0) Play(place);
    }

    /// <summary>Plays a place's music, or goes on with it.</summary>
    public void PlaySceneSound(string name) => Play(place = name);

    void Play(string name)
    {
        var clip = SoundBook.Get("Sound/Scene/" + name);
        if (!scene.Exists() || (scene.Clip == clip && scene.IsPlaying)) return;
        scene.Clip = clip;
        scene.Loop = true;
        scene.Play();
    }
}
