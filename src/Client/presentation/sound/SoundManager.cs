namespace Client;

/// <summary>Music, effects and voices.</summary>
public sealed partial class SoundManager : BaseManager<SoundManager>
{
    const string Sources = "AudioLoad/Audio/";

    SoundSource? scene;

    /// <summary>The volumes are those that the player chose.</summary>
    public bool IsVolumeSet { get; private set; }

    public void init() => scene = World.Current.Find(Sources + "SceneSoundSource")?.Get<SoundSource>();

    public void InitSoundVolumAfterData() => IsVolumeSet = true;

    /// <summary>Plays a place's music, or goes on with it.</summary>
    public void PlaySceneSound(string name)
    {
        var clip = SoundBook.Get("Sound/Scene/" + name);
        if (!scene.Exists() || (scene.Clip == clip && scene.IsPlaying)) return;
        scene.Clip = clip;
        scene.Loop = true;
        scene.Play();
    }
}
