namespace Engine;

public enum AnimatorMode { Normal = 0, Physics = 1, Unscaled = 2 }

/// <summary>
/// Plays named animation states on its node's descendants. Requests take effect at the next evaluation: in the frame's animation step, or immediately
/// with <see cref="Step"/>. During a cross-fade, the old state still counts as current. Deactivating the node resets the animator.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>The state to play from the next evaluation on.</summary>
    record struct Request(State State, double Time, float Fade);

    struct Playing
    {
        public State? State;
        public Clip? Clip;
        public double Time;
        public StateBehaviour[] Behaviours;

        public readonly float Length => (Clip?.Length ?? State.EmptyLength) / MathF.Max(MathF.Abs(State!.Speed), 1e-3f);
    }

    /// <summary>The duration of the automatic fade to <see cref="State.Next"/>, as a fraction of the ending state's length.</summary>
    const float NextFadeFraction = 0.2f;

    readonly Dictionary<State, StateBehaviour[]> behaviours = [];
    Request? request;
    Playing current;
    Playing next;
    double fadeTime;
    float fadeLength;
    float speed = 1;
    StateSet? states;
    ClipBook? clips;

    [Authored] public string Set { get; set; } = "";

    /// <summary>The states that the animator can play, or null for none. Setting a different set resets the animator.</summary>
    [Authored] public StateSet? States
    {
        get => states ??= FindSet();
        set
        {
            if (states == value) return;
            states = value;
            request = null;
            current = next = default;
        }
    }

    /// <summary>The animation clips for this node. Figures have their own clips, and other nodes use the clips of their state set.</summary>
    [Authored] public ClipBook? Clips
    {
        get => clips ?? States?.Clips;
        set => clips = value;
    }

    /// <summary>The name of the state that plays first. If it is empty, the set's default state plays.</summary>
    [Authored] public string Start { get; set; } = "";

    [Authored] public AnimatorMode Mode { get; set; }

    /// <summary>
    /// Varies the breathing of figures at rest. Figures with different values, from 0 to 1, start at different points and breathe at slightly
    /// different speeds. 0 turns this off. The times and events of the state stay the same.
    /// </summary>
    public float IdleVariation { get; set; }

    /// <summary>The playing speed. Negative values play states backwards. The normalized time still counts up from 0.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            if (value < 0 != speed < 0) ReverseTime();
            speed = value;
        }
    }

    public StateInfo Current => current.State is null ? default : Describe(current);

    public bool Has(string state) => States?.Find(state) is not null;

    public bool IsInState(string state) => current.State?.Name == state;

    /// <summary>Returns the length of a state at speed 1, in seconds. 0 if it does not exist.</summary>
    public float LengthOf(string state) => States?.Find(state) is { } found ? CreatePlaying(found, 0).Length : 0;

    /// <summary>Starts a state at a position from 0 (start) to 1 (end). Returns false if the state does not exist.</summary>
    public bool Play(string state, float normalizedTime = 0) => RequestState(state, normalizedTime, 0);

    public bool PlayAt(string state, float seconds) =>
        States?.Find(state) is { } found && RequestState(state, seconds / CreatePlaying(found, 0).Length, 0);

    /// <param name="share">The length of the fade, relative to the length of the current state.</param>
    public bool CrossFade(string state, float share = 0.3f) => RequestState(state, 0, share);

    public IEnumerable<T> Behaviours<T>() where T : StateBehaviour =>
        States is null ? [] : States.States.SelectMany(BehavioursOf).OfType<T>();

    /// <summary>Advances the animation by this time and updates the pose immediately. With 0 seconds, only applies the pending request.</summary>
    public void Step(float seconds)
    {
        Advance(seconds * MathF.Abs(speed));
        ApplyRequest();
        if (current.State is null) return;
        UpdatePose();
        // A behaviour can request another state or advance the animator, which changes its current states. Copies them first, so that all behaviours
        // see the same ones.
        var (old, coming) = (current, next);
        foreach (var behaviour in old.Behaviours) behaviour.OnMove(this, Describe(old));
        if (coming.State is null)
        {
            if (old.Time >= 1 && old.State!.Next.Length > 0 && request is null) CrossFade(old.State.Next, NextFadeFraction);
            return;
        }
        foreach (var behaviour in coming.Behaviours) behaviour.OnMove(this, Describe(coming));
    }

    protected internal override void OnAnimate() =>
        Step(Mode == AnimatorMode.Unscaled ? World.Clock.UnscaledDelta : World.Clock.Delta);

    protected internal override void OnDisable()
    {
        if (!Node.ActiveInHierarchy) current = next = default;
    }

    StateSet? FindSet()
    {
        if (Set.Length == 0) return null;
        var found = StateSets.Find(Set);
        if (found is null) Log.ErrorOnce($"{Node?.Path}: there is no state set \"{Set}\" in content/motion");
        return found;
    }

    bool RequestState(string state, double time, float fade)
    {
        if (States?.Find(state) is not { } found) return false;
        request = new Request(found, time, fade);
        return true;
    }

    void Advance(double seconds)
    {
        if (current.State is null) return;
        current.Time += seconds / current.Length;
        if (next.State is null) return;
        next.Time += seconds / next.Length;
        fadeTime += seconds;
        if (fadeTime < fadeLength) return;
        var old = current;
        current = next;
        next = default;
        if (old.State != current.State) RaiseExit(old);
    }

    void ApplyRequest()
    {
        if (request is not { } pending)
        {
            if (current.State is null && FirstState() is { } first) Jump(CreatePlaying(first, 0));
            return;
        }
        request = null;
        var coming = CreatePlaying(pending.State, pending.Time);
        if (pending.Fade > 0 && current.State is not null) Fade(coming, pending.Fade);
        else Jump(coming);
    }

    State? FirstState() => States?.Find(Start) ?? States?.Default;

    void Jump(Playing coming)
    {
        var (old, dropped) = (current, next);
        current = coming;
        next = default;
        if (dropped.State is not null && dropped.State != coming.State) RaiseExit(dropped);
        if (old.State == coming.State) return;
        if (old.State is not null) RaiseExit(old);
        if (dropped.State != coming.State) RaiseEnter(coming);
    }

    void Fade(Playing coming, float share)
    {
        var dropped = next;
        KeepPose(whole: dropped.State is not null);
        fadeLength = share * current.Length;
        fadeTime = 0;
        next = coming;
        if (dropped.State is not null) RaiseExit(dropped);
        // If a state fades to itself, exits the old run before entering the new one. In the opposite order, OnExit would end what OnEnter has just
        // started.
        if (current.State == coming.State) RaiseExit(current);
        RaiseEnter(coming);
    }

    void RaiseEnter(in Playing playing)
    {
        foreach (var behaviour in playing.Behaviours) behaviour.OnEnter(this, Describe(playing));
    }

    void RaiseExit(in Playing playing)
    {
        foreach (var behaviour in playing.Behaviours) behaviour.OnExit(this, Describe(playing));
    }

    Playing CreatePlaying(State state, double time) => new()
    {
        State = state,
        Clip = Clips?.Find(state.Motion),
        Time = time,
        Behaviours = BehavioursOf(state),
    };

    StateBehaviour[] BehavioursOf(State state)
    {
        if (!behaviours.TryGetValue(state, out var found)) behaviours[state] = found = StateBehaviour.Make(state);
        return found;
    }

    static StateInfo Describe(in Playing playing) =>
        new(playing.State!.Name, playing.State.NameHash, playing.State.PathHash, playing.Length, playing.Clip?.Loop ?? false, (float)playing.Time);

    void ReverseTime()
    {
        ReverseTime(ref current);
        ReverseTime(ref next);
    }

    /// <summary>Swaps the played and the remaining time when the direction changes, so that the pose does not jump.</summary>
    static void ReverseTime(ref Playing playing)
    {
        var passes = playing.Clip is { Loop: true } ? Math.Floor(playing.Time) : 0;
        playing.Time = passes + 1 - Math.Min(playing.Time - passes, 1);
    }
}
