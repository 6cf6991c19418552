namespace Client;

public enum JobType
{
    Normal = 0,
    NoPause = 1,
}

public sealed class JobStruct
{
    public int scheduler_handler;
    public JobType job_type;
    /// <summary>The job's interval in milliseconds. 0 runs the job in every frame.</summary>
    public int timeinterval;
    /// <summary>The time since the job's last run, in milliseconds.</summary>
    public int lastruntime;
    /// <summary>Receives the milliseconds since the previous frame, and the current time in milliseconds.</summary>
    public required Action<int, int> lisenter;
}

/// <summary>Runs timed jobs, once per frame and after the components' updates. Also controls the pause and the game's time scale.</summary>
public sealed class SchedulerManager : WoxComponent
{
    public const int MAX_HANDLER_INDEX = 1_000_000;

    /// <summary>
    /// The maximum elapsed time that is passed to jobs, in milliseconds. More time may pass before a session's first frame, or while the device is
    /// asleep.
    /// </summary>
    const int MaxElapsed = 1_000_000_000;

    // The jobs by handle, which is also the order in which they run.
    readonly SortedList<int, JobStruct> m_observers = [];
    readonly List<int> m_rubbish = [];
    readonly List<JobStruct> m_delayAddJobs = [];
    /// <summary>The objects that keep the game paused. Time continues when the set is empty.</summary>
    readonly HashSet<object> pauseOwners = [];
    bool m_isStop;
    bool m_isLooping;
    int m_handler_index;
    /// <summary>The real time of the last frame, in milliseconds.</summary>
    long m_lastLoopTime;
    float m_TimeScale = 1f;

    public int Count => m_observers.Count;

    /// <summary>Adds a job and returns its handle. A job that is added while jobs are running starts in the next frame.</summary>
    public int register(Action<int, int> listener, int time, bool notpause)
    {
        var job = new JobStruct
        {
            scheduler_handler = gen_handler(),
            job_type = notpause ? JobType.NoPause : JobType.Normal,
            timeinterval = time,
            lisenter = listener,
        };
        addJob(job);
        return job.scheduler_handler;
    }

    /// <summary>Removes a job. If this happens while jobs are running, the removed job may still run once in this frame.</summary>
    public void unregister(int handler_index)
    {
        if (!m_isLooping)
        {
            m_observers.Remove(handler_index);
            return;
        }
        m_rubbish.Add(handler_index);
        m_delayAddJobs.RemoveAll(job => job.scheduler_handler == handler_index);
    }

    public void start() => m_isStop = false;

    public void stop() => m_isStop = true;

    public bool GetIsPause() => pauseOwners.Count > 0;

    /// <summary>Lets scripts pause the game. All scripts share one pause, so a single call of <see cref="resumeGame()"/> ends this pause.</summary>
    public void pauseGame() => pauseGame(this);

    /// <summary>Ends the pause that scripts have started with <see cref="pauseGame()"/>.</summary>
    public void resumeGame() => resumeGame(this);

    /// <summary>Pauses the game. Several objects can pause it at the same time.</summary>
    /// <param name="owner">The object that needs the pause. The game stays paused until <see cref="resumeGame(object)"/> is called with the same object.</param>
    public void pauseGame(object owner)
    {
        pauseOwners.Add(owner);
        World.Clock.TimeScale = 0;
    }

    public void resumeGame(object owner)
    {
        pauseOwners.Remove(owner);
        if (!GetIsPause()) World.Clock.TimeScale = m_TimeScale;
    }

    /// <summary>Called at the end of a battle or a session, when the reasons for the pauses no longer exist.</summary>
    public void ClearPauses()
    {
        pauseOwners.Clear();
        World.Clock.TimeScale = m_TimeScale;
    }

    /// <summary>
    /// Sets the speed of the game. If isDefault is true, the scale becomes the normal speed. If it is false, the scale is multiplied by the normal
    /// speed, and only applies until <see cref="resumeGameScale"/> is called.
    /// </summary>
    public void setGameScale(float scale, bool isDefault)
    {
        scale = Math.Max(scale, 0.1f);
        if (isDefault) m_TimeScale = scale;
        else scale *= m_TimeScale;
        if (!GetIsPause()) World.Clock.TimeScale = scale;
    }

    public void resumeGameScale() => World.Clock.TimeScale = m_TimeScale;

    public void resumeScale()
    {
        if (World.Clock.TimeScale == 1f) return;
        World.Clock.TimeScale = 1f;
        m_TimeScale = 1f;
    }

    int gen_handler()
    {
        do
        {
            if (m_handler_index >= MAX_HANDLER_INDEX) m_handler_index = 0;
            m_handler_index++;
        }
        while (m_observers.ContainsKey(m_handler_index));
        return m_handler_index;
    }

    void addJob(JobStruct job)
    {
        if (m_isLooping) m_delayAddJobs.Add(job);
        else m_observers[job.scheduler_handler] = job;
    }

    protected override void OnLateUpdate()
    {
        if (m_isStop || m_observers.Count == 0) return;
        var time = (long)(World.Clock.RealTime * 1000);
        var now = TimeUtils.GetTimeStampMS(true);
        var normal = (int)MathF.Ceiling(World.Clock.Delta * 1000f);
        var real = (int)Math.Min(time - m_lastLoopTime, MaxElapsed);
        m_isLooping = true;
        for (var i = 0; i < m_observers.Count; i++)
        {
            var job = m_observers.GetValueAtIndex(i);
            Run(job, job.job_type == JobType.NoPause ? real : normal, now);
        }
        m_isLooping = false;
        ApplyChanges();
        m_lastLoopTime = time;
    }

    void Run(JobStruct job, int elapsed, int now)
    {
        job.lastruntime += elapsed;
        if (GetIsPause() && job.job_type == JobType.Normal) return;
        if (job.timeinterval != 0 && job.lastruntime < job.timeinterval) return;
        job.lisenter(elapsed, now);
        job.lastruntime = 0;
    }

    void ApplyChanges()
    {
        foreach (var handler in m_rubbish) m_observers.Remove(handler);
        m_rubbish.Clear();
        foreach (var job in m_delayAddJobs) addJob(job);
        m_delayAddJobs.Clear();
    }
}
