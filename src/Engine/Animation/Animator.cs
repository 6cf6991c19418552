namespace Engine;

public enum AnimatorMode { Normal = 0, Physics = 1, Unscaled = 2 }

/// <summary>
/// Plays named states on the nodes below it. What is asked for takes effect at the next evaluation: in the frame's own
/// step for animators, or at once through <see cref="Step"/>. During a cross-fade the old state still counts as current.
/// Switching the node off and on again starts it afresh.
/// </summary>
public sealed partial class Animator : Component
{
    /// <summary>What will be played from the next evaluation on.</summary>
    record struct Request(State State, double Time, float Fade);

    struct Playing
    {
        public State? State;
        public Clip? Clip;
        public double Time;
        public StateBehaviour[] Behaviours;

        public readonly float Length => (Clip?.Length ?? State.EmptyLength) / MathF.Max(MathF.Abs(State!.Speed), 1e-3f);
    }

    /// <summary>How softly a state leads to its next one.</summary>
    const float NextShare = 0.2f;

    readonly Dictionary<State, StateBehaviour[]> behaviours = [];
    Request? request;
    Playing current;
    Playing next;
    double faded;
    float fadeLength;
    float speed = 1;
    StateSet? states;
    ClipBook? clips;

    /// <summary>Names a state set for node files.</summary>
    [Authored] public string Set { get; set; } = "";

    /// <summary>Without states nothing plays. Another set starts afresh.</summary>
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

    /// <summary>How this node moves; figures have their own way, others that of their states.</summary>
    [Authored] public ClipBook? Clips
    {
        get => clips ?? States?.Clips;
        set => clips = value;
    }

    /// <summary>The state to begin with, in place of the set's own.</summary>
    [Authored] public string Start { get; set; } = "";

    [Authored] public AnimatorMode Mode { get; set; }

    /// <summary>Between 0 and 1, how a figure at rest differs from others like it: where in its breath it begins, and how fast that goes, by up to 8 %. Times and events
    /// of the state stay the same. 0 for nothing.</summary>
    public float Apart { get; set; }

    /// <summary>Below 0 states run from their end to their start; normalised time still counts upwards from 0.</summary>
    public float Speed
    {
        get => speed;
        set
        {
            if (value < 0 != speed < 0) TurnRound();
            speed = value;
        }
    }

    /// <summary>The state that plays; without a name before the first evaluation.</summary>
    public StateInfo Current => current.State is null ? default : Describe(current);

    public bool IsFading => next.State is not null;

    public bool Has(string state) => States?.Find(state) is not null;

    public bool IsIn(string state) => current.State?.Name == state;

    /// <summary>Seconds of a state at speed 1; 0 when there is none of this name.</summary>
    public float LengthOf(string state) => States?.Find(state) is { } found ? Make(found, 0).Length : 0;

    /// <summary>Starts a state at a place between 0, its start, and 1, its end. Unknown states change nothing.</summary>
    public bool Play(string state, float normalizedTime = 0) => Ask(state, normalizedTime, 0);

    /// <summary>Sets a state to a time in seconds.</summary>
    public bool PlayAt(string state, float seconds) =>
        States?.Find(state) is { } found && Ask(state, seconds / Make(found, 0).Length, 0);

    /// <param name="share">Length of the change, counted in lengths of the state that is left.</param>
    public bool CrossFade(string state, float share = 0.3f) => Ask(state, 0, share);

    /// <summary>The behaviours of a type on all states.</summary>
    public IEnumerable<T> Behaviours<T>() where T : StateBehaviour =>
        States is null ? [] : States.States.SelectMany(BehavioursOf).OfType<T>();

    /// <summary>Evaluates within this call, also by no time at all: then only what was asked for takes effect.</summary>
    public void Step(float seconds)
    {
        Advance(seconds * MathF.Abs(speed));
        Begin();
        if (current.State is null) return;
        Pose();
        // A behaviour may ask for another state or evaluate again; it was told of this one all the same.
        var (old, coming) = (current, next);
        foreach (var behaviour in old.Behaviours) behaviour.OnMove(this, Describe(old));
        if (coming.State is null)
        {
            if (old.Time >= 1 && old.State!.Next.Length > 0 && request is null) CrossFade(old.State.Next, NextShare);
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

    bool Ask(string state, double time, float fade)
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
        faded += seconds;
        if (faded < fadeLength) return;
        var old = current;
        current = next;
        next = default;
        if (old.State != current.State) Leave(old);
    }

    void Begin()
    {
        if (request is not { } asked)
        {
            if (current.State is null && FirstState() is { } first) Jump(Make(first, 0));
            return;
        }
        request = null;
        var coming = Make(asked.State, asked.Time);
        if (asked.Fade > 0 && current.State is not null) Fade(coming, asked.Fade);
        else Jump(coming);
    }

    State? FirstState() => States?.Find(Start) ?? States?.Default;

    void Jump(Playing coming)
    {
        var (old, dropped) = (current, next);
        current = coming;
        next = default;
        if (dropped.State is not null && dropped.State != coming.State) Leave(dropped);
        if (old.State == coming.State) return;
        if (old.State is not null) Leave(old);
        if (dropped.State != coming.State) Enter(coming);
    }

    void Fade(Playing coming, float share)
    {
        var dropped = next;
        KeepPose(whole: dropped.State is not null);
        fadeLength = share * current.Length;
        faded = 0;
        next = coming;
        if (dropped.State is not null) Leave(dropped);
        // A state that gives way to itself ends first, so that it does not end what has just begun.
        if (current.State == coming.State) Leave(current);
        Enter(coming);
    }

    void Enter(in Playing playing)
    {
        foreach (var behaviour in playing.Behaviours) behaviour.OnEnter(this, Describe(playing));
    }

    void Leave(in Playing playing)
    {
        foreach (var behaviour in playing.Behaviours) behaviour.OnExit(this, Describe(playing));
    }

    Playing Make(State state, double time) => new()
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

    static StateInfo Describe(in Playing playing) => new(playing.State!.Name, playing.State.NameHash, playing.State.PathHash,
        playing.Length, playing.Clip?.Loop ?? false, (float)playing.Time);

    void TurnRound()
    {
        TurnRound(ref current);
        TurnRound(ref next);
    }

    /// <summary>What has been played becomes what is left, so that the pose does not jump.</summary>
    static void TurnRound(ref Playing playing)
    {
        var passes = playing.Clip is { Loop: true } ? Math.Floor(playing.Time) : 0;
        playing.Time = passes + 1 - Math.Min(playing.Time - passes, 1);
    }
}
