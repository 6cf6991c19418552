namespace StandIn;

/// <summary>A feature with jobs that guild members can speed up.</summary>
public interface IGuildHelpTarget
{
    /// <summary>The client's number for the type of job: 1 errands, 2 building, 3 repairs, 4 robots.</summary>
    byte HelpType { get; }

    /// <summary>Applies a member's help to a role's job.</summary>
    /// <param name="subject">The ID of the job within its type.</param>
    /// <param name="times">The number of members who have helped so far, including this one.</param>
    /// <returns>False if the job needs no more help.</returns>
    bool Help(Role role, long subject, int times);

    /// <summary>Lets a role ask for help with a job again in its next guild. Earlier help still counts towards the limit.</summary>
    void ResetHelp(Role role, long subject);
}

public sealed class GuildJobs
{
    [JsonPropertyName("Open")] public List<GuildJob> Jobs = [];
}

public sealed class GuildJob
{
    public long Role, Subject;
    public byte Type;
    [JsonPropertyName("Ends")] public int EndTime;
    /// <summary>The members who have helped. Each member can only help once.</summary>
    public List<long> Helpers = [];
    /// <summary>The number of members of earlier guilds who have helped.</summary>
    public int EarlierHelpCount;

    [JsonIgnore] public int HelpCount => EarlierHelpCount + Helpers.Count;
}

public sealed partial class Guild
{
    /// <summary>Returns the seconds that each helping member saves: 1% of a job's total time, but at least a minute.</summary>
    internal static int TimeSavedBy(int duration) => Math.Max(60, duration / 100);

    List<GuildJob> Jobs => State<GuildJobs>().Jobs;

    public IEnumerable<GuildJob> JobsFor(long role) =>
        Jobs.Where(job => job.EndTime > game.Now && job.Role != role && !job.Helpers.Contains(role) && job.HelpCount < Level.dayhelptimes);

    /// <summary>Asks the members to help with a job. Replaces an earlier request for the same job.</summary>
    /// <param name="earlierHelpCount">See <see cref="GuildJob.EarlierHelpCount"/>.</param>
    public void Ask(long role, byte type, long subject, int ends, int earlierHelpCount = 0)
    {
        Withdraw(role, type, subject);
        Jobs.Add(new GuildJob { Role = role, Type = type, Subject = subject, EndTime = ends, EarlierHelpCount = earlierHelpCount });
        SendJobs();
    }

    public void Withdraw(long role, byte type, long subject)
    {
        if (Jobs.RemoveAll(job => job.EndTime <= game.Now || job.Role == role && job.Type == type && job.Subject == subject) > 0) SendJobs();
    }

    public void RemoveFinishedJobs()
    {
        if (Jobs.RemoveAll(job => job.EndTime <= game.Now) > 0) SendJobs();
    }

    /// <summary>
    /// Helps with all jobs that still need help, and returns their number. Simulated players give each other only half of the possible help, so that
    /// real players can give the rest.
    /// </summary>
    public int Help(long helper)
    {
        var isOfTown = BotPlayers.Is(helper);
        GuildJob[] jobs = [.. JobsFor(helper).Where(job => !isOfTown || !BotPlayers.Is(job.Role) || job.HelpCount < Level.dayhelptimes / 2)];
        foreach (var job in jobs)
        {
            job.Helpers.Add(helper);
            if (BotPlayers.Is(job.Role)) continue;
            if (FeatureOf(job)?.Help(game.Role(job.Role), job.Subject, job.HelpCount) != true) Jobs.Remove(job);
        }
        if (jobs.Length == 0) return 0;
        Report(GuildAction.Helps, jobs.Length);
        SendJobs();
        return jobs.Length;
    }

    IGuildHelpTarget? FeatureOf(GuildJob job) => game.Features.OfType<IGuildHelpTarget>().FirstOrDefault(feature => feature.HelpType == job.Type);

    void RemoveJobsOf(long role)
    {
        foreach (var job in Jobs.FindAll(job => job.Role == role))
        {
            Jobs.Remove(job);
            if (!BotPlayers.Is(role)) FeatureOf(job)?.ResetHelp(game.Role(role), job.Subject);
        }
    }

    void SendJobs()
    {
        foreach (var player in Players) player.Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.NEEDHELP_COUNT, JobsFor(player.Id).Count())]));
    }
}
