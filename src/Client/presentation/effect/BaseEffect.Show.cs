/*
 * Turns a loaded template into the nodes of an effect, and starts, pauses and restarts them.
 * initTemplate must run before procPlayEffect, because it creates the nodes and fills the lists of
 * animators, particles and trails that the other methods loop over. procPlayEffect runs again when
 * a pooled effect is reused with its existing nodes, so it sets anew what the previous use may
 * have changed.
 */
namespace Client;

// Creates the effect's nodes, and plays their animations, particles and sound.
public sealed partial class BaseEffect
{
    const string PlayAction = "play";

    Node? p_play;
    Node? p_playParticle;
    Node? p_end;
    List<Animator> m_animators = [];
    List<ParticleSystem> m_particles = [];
    List<Trail> m_trailRenders = [];

    /// <summary>Shows the effect and restarts it, or hides the effect and pauses it.</summary>
    public void setDisplay(bool display)
    {
        if (!p_effect.Exists()) return;
        p_effect.Active = display;
        if (display) resume();
        else pause();
    }

    public void pause()
    {
        // The state stays RUNNING during a pause, so update goes on comparing the clock with
        // m_duration.
        if (state != EffectDefine.RUNNING) return;
        foreach (var particles in m_particles) particles.Stop();
        foreach (var animator in m_animators) animator.Enabled = false;
    }

    public void resume()
    {
        // Checks the node and not the state, because setDisplay also leads here before a pooled
        // effect is RUNNING again.
        if (!p_effect.Exists()) return;
        foreach (var animator in m_animators)
        {
            if (!animator.Exists() || animator.States is null) continue;
            animator.Enabled = true;
            if (animator.Current.Name is { Length: > 0 } playing) animator.Play(playing);
            animator.Step(0);
        }
        Restart();
    }

    public void playAction()
    {
        if (state != EffectDefine.RUNNING) return;
        foreach (var animator in m_animators) animator.Play(PlayAction);
    }

    public void rePlay()
    {
        if (state != EffectDefine.RUNNING) return;
        foreach (var animator in m_animators)
        {
            // Toggles the node instead of playing an action by name, so the animator needs no
            // action called "play".
            animator.Node.Active = false;
            animator.Node.Active = true;
        }
        Restart();
    }

    void Restart()
    {
        foreach (var particles in m_particles) particles.Restart();
    }

    void initTemplate()
    {
        p_loadPercent = 100;
        p_effect = m_effectTemplate!.Create();
        // Must come before the lists are filled, so that they include the parts of the generic
        // effect.
        AddFallback(p_effect);
        if (m_effectLayer == Layer.UI) p_effect.Add<UISortBehaviour>().init(UIManager.Instance.uiEffectVector?.Get<UIWidget>());
        audio = p_effect.Get<AudioSourceEvent>();
        if (audio is null && m_soundFile != "0")
        {
            audio = p_effect.Add<AudioSourceEvent>();
            audio.init(false);
        }
        m_animators = p_effect.GetAll<Animator>();
        m_particles = p_effect.GetAll<ParticleSystem>();
        m_trailRenders = p_effect.GetAll<Trail>();
        GamePerformance.Instance.restrictParticles(p_effect);
        FindParts(p_effect);
    }

    /// <summary>Replaces an effect that contains nothing visible with a generic hit effect.</summary>
    void AddFallback(Node effect)
    {
        // Inactive nodes count too, so an effect whose parts are hidden at first is not replaced.
        if (effect.GetAll<EffectView>(includeInactive: true).Count > 0 || effect.GetAll<MeshView>(includeInactive: true).Count > 0) return;
        Log.ErrorOnce($"The effect {m_effectTemplate!.Path} shows nothing; another one is used instead");
        EffectGenerator.Build(effect, "hit", "light");
    }

    void procPlayEffect()
    {
        if (!p_effect.Exists())
        {
            // Reports the effect as shown although its nodes are gone, so that callers waiting for
            // showCall continue.
            dispose();
            return;
        }
        state = EffectDefine.RUNNING;
        m_starttime = TimeUtils.GetTimeStampMS(false);
        if (m_parent.Exists())
        {
            p_effect.SetParent(m_parent);
            if (m_configItem is { keepscale: 1 }) p_effect.LocalScale = new Vector3(m_configItem.mirror == 1 ? -1 : 1, 1, 1);
        }
        p_effect.SetLayerRecursively(m_effectLayer);
        // A zero rotation means the parent's rotation; other values are world angles. The position
        // below follows the same rule.
        if (m_euler == Vector3.Zero) p_effect.LocalRotation = Quaternion.Identity;
        else p_effect.WorldAngles = m_euler;
        if (m_position == Vector3.Zero) p_effect.LocalPosition = Vector3.Zero;
        else p_effect.Position = m_position;
        ApplySpeed();
        // Added last, since setting the position above would overwrite the offset.
        p_effect.LocalPosition += m_localOffset;
        StartRay();

        p_play = p_effect.Find("play");
        p_end = p_effect.Find("end");
        p_playParticle = p_effect.Find("playp");
        p_play?.Active = true;
        p_end?.Active = false;
        // Without this, a reused trail could draw a streak from its old position to the new one.
        foreach (var trail in m_trailRenders) trail.Clear();
        // Must precede FitWearer, which divides by the node's world scale.
        procSetParticleScale(isOnlyParticle: false);
        FitWearer();
        // Shows the effect only after it was placed and scaled, since particles must start at their final position.
        setDisplay(true);
        if (m_soundFile != "0" && audio.Exists())
        {
            audio.Enabled = true;
            SoundManager.Instance.playSkillSound(audio, m_soundFile, false);
        }
        // An alpha of 0 counts as no colour set, and the particles keep their own.
        if (m_color.A != 0) setColor(m_color);
        ShowLevel();
        NotifyShown();
    }
}
