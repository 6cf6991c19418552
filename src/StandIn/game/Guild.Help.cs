namespace StandIn;

/// <summary>A feature whose work goes faster with the guild's help.</summary>
public interface IGuildHelpTarget
{
    /// <summary>What clients call the kind of work: 1 errands, 2 building, 3 repairs, 4 robots.</summary>
    byte HelpType { get; }

    /// <summary>Somebody has helped a role, for the so manieth time.</summary>
    /// <param name="subject">What the role asked help for.</param>
    /// <returns>False when there is nothing left to help with.</returns>
    bool Help(Role role, long subject, int times);
}

/// <summary>What members need help with.</summary>
public sealed class GuildJobs
{
    public List<GuildJob> Open = [];
}

public sealed class GuildJob
{
    public long Role, Subject;
    public byte Type;
    /// <summary>When it is done without any help.</summary>
    public int Ends;
    /// <summary>Nobody helps twice.</summary>
    public List<long> Helpers = [];
}

public sealed partial class Guild
{
    List<GuildJob> Jobs => State<GuildJobs>().Open;

    /// <summary>The work that a member can help with.</summary>
    public IEnumerable<GuildJob> JobsFor(long role) =>
        Jobs.Where(job => job.Ends > game.Now && job.Role != role && !job.Helpers.Contains(role) && job.Helpers.Count < Level.dayhelptimes);

    /// <summary>A member asks the others for help, once for each piece of work.</summary>
    public void Ask(long role, byte type, long subject, int ends)
    {
        Withdraw(role, type, subject);
        Jobs.Add(new GuildJob { Role = role, Type = type, Subject = subject, Ends = ends });
        SendJobs();
    }

    /// <summary>A piece of work needs no help any more.</summary>
    public void Withdraw(long role, byte type, long subject)
    {
        if (Jobs.RemoveAll(job => job.Ends <= game.Now || job.Role == role && job.Type == type && job.Subject == subject) > 0) SendJobs();
    }

    /// <summary>A member helps with all that is open. Returns how much that was. The people of the town leave each other's work half done: players want to help, too.</summary>
    public int Help(long helper)
    {
        var isOfTown = BotPlayers.Is(helper);
        GuildJob[] jobs = [.. JobsFor(helper).Where(job => !isOfTown || !BotPlayers.Is(job.Role) || job.Helpers.Count < Level.dayhelptimes / 2)];
        foreach (var job in jobs)
        {
            job.Helpers.Add(helper);
            if (BotPlayers.Is(job.Role)) continue;
            var feature = game.Features.OfType<IGuildHelpTarget>().FirstOrDefault(feature => feature.HelpType == job.Type);
            if (feature?.Help(game.Role(job.Role), job.Subject, job.Helpers.Count) != true) Jobs.Remove(job);
        }
        if (jobs.Length == 0) return 0;
        Did(GuildDeed.Helps, jobs.Length);
        SendJobs();
        return jobs.Length;
    }

    /// <summary>Whoever has left needs no help from here.</summary>
    void ForgetJobs(long role) => Jobs.RemoveAll(job => job.Role == role);

    /// <summary>Each member hears how much there is to do for him.</summary>
    void SendJobs()
    {
        foreach (var member in Members.Where(static member => !BotPlayers.Is(member.Role)))
            game.Role(member.Role).Send(new guild_update_info_s2c([kvobject.Of(GuildDefine.NEEDHELP_COUNT, JobsFor(member.Role).Count())]));
    }
}
