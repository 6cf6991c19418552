/*
 * Plays the model's voice, its other sounds and its facial expressions. The voice has one source
 * of its own, AudioSource, while other sounds take a free source from a pool that grows on demand,
 * so they can overlap with each other and with the voice. reInitModel calls InitFace and
 * InitVoice, and until then voice calls just run their callback and face calls do nothing.
 */
namespace Client;

public sealed partial class BaseModel
{
    const string NoSound = "0";

    /// <summary>
    /// Grows to the largest number of sounds that were needed at once. cleanToReuse empties it,
    /// because it destroys the components listed here.
    /// </summary>
    readonly List<AudioSourceEvent> m_audioSources = [];
    IFace? m_faceAnimator;
    string m_LastSoundFile = "";

    public AudioSourceEvent? AudioSource { get; private set; }

    /// <summary>Returns a free audio source, or null before the model has loaded.</summary>
    public AudioSourceEvent? featchOtherAudio()
    {
        if (!p_ModelNode.Exists()) return null;
        if (m_audioSources.Find(source => !source.isPlaying) is { } free) return free;
        var added = p_ModelNode.Add<AudioSourceEvent>();
        added.init(true);
        m_audioSources.Add(added);
        return added;
    }

    public void playSkillSound(string soundFile, bool isLoop)
    {
        if (featchOtherAudio() is { } source) SoundManager.Instance.playSkillSound(source, soundFile, isLoop);
    }

    public void playOtherSound(string soundFile)
    {
        if (featchOtherAudio() is { } source)
            SoundManager.Instance.playFigureSound(source, PathManager.Instance.getSkillSound(FigureSounds.Of(soundFile, Recipe)), fixpitch: true);
    }

    public void playSound(string soundFile)
    {
        if (featchOtherAudio() is not { } source) return;
        // Only the bare name goes through FigureSounds, and the extension is put back afterwards.
        // For "a/step.mp3", "step" is looked up, ".mp3" is appended and the folder "a" is dropped.
        var fileName = FigureSounds.Of(Path.GetFileNameWithoutExtension(soundFile), Recipe) + Path.GetExtension(soundFile);
        SoundManager.Instance.playFigureSound(source, PathManager.Instance.getSound(fileName), fixpitch: false);
    }

    FigureRecipe? Recipe => p_HeroNode?.Get<Figure>()?.Model?.Recipe;

    public string GetSoundPath(string soundFile) => $"{model_sound_config.Instance.FindById(p_modelId)?.directory}/{soundFile}.mp3";

    /// <summary>Plays a voice line. The callback also runs if the model has no voice.</summary>
    public void playRoleSound(string soundPath, Action? endcall)
    {
        if (AudioSource is null)
        {
            endcall?.Invoke();
            return;
        }
        m_LastSoundFile = soundPath;
        SoundManager.Instance.playRoleSound(AudioSource, soundPath, endcall);
    }

    public void playRoleSoundByModelId(string soundFile, Action? endcall)
    {
        // The callback runs even when there is nothing to play, so a caller that waits for the end
        // of the line is not left hanging.
        if (soundFile == NoSound) endcall?.Invoke();
        else playRoleSound(GetSoundPath(soundFile), endcall);
    }

    public void playRoleSoundByModelIdGoWhenIsNotPlaying(string soundFile)
    {
        // The name alone is not enough, since m_LastSoundFile keeps its value after a line has
        // finished. Only the same line, while it still plays, is not started again.
        if (AudioSource is null || (AudioSource.isPlaying && m_LastSoundFile == GetSoundPath(soundFile))) return;
        playRoleSoundByModelId(soundFile, null);
    }

    public void stopSound()
    {
        if (AudioSource is null) return;
        if (m_LastSoundFile.Length > 0) SoundManager.Instance.stopSkillSound(m_LastSoundFile);
        // Cleared so that a second call does not ask the sound manager to stop the same file
        // again.
        m_LastSoundFile = "";
        AudioSource.Stop();
    }

    public void playFaceAnim(string anim) => m_faceAnimator?.playAnim(anim);
    public void playFacePartAnim(WoSpriteAnimator.PART_KEY part, string anim) => m_faceAnimator?.playPartAnim(part, anim);

    void InitFace()
    {
        // A sprite animation takes precedence over a FigureFace. If the figure has neither, the
        // field is not assigned here.
        if (p_HeroNode!.Get<WoSpriteAnimation>() is not null) m_faceAnimator = p_HeroNode.GetOrAdd<WoSpriteAnimator>();
        else if (FigureFace.HasFace(p_HeroNode)) m_faceAnimator = p_HeroNode.GetOrAdd<FigureFace>();
    }

    void InitVoice()
    {
        // Buildings get no voice source, so playRoleSound runs their callbacks immediately.
        if (m_modelType == ModelType.BUILDING) return;
        // A model that is reset keeps its source, but a line that is still playing must not carry
        // over.
        if (AudioSource is not null)
        {
            AudioSource.Stop();
            return;
        }
        AudioSource = p_ModelNode!.Add<AudioSourceEvent>();
        AudioSource.init(false);
    }
}
