namespace Client;

/// <summary>Base class for script commands that apply to all living members of a team.</summary>
public abstract class SATeam(scenario_protoItem row, string[] args) : BaseSA(row, args)
{
    protected static List<BattleBaseController> Members(int teamIndex) =>
        Battle?.getTeamAllController(teamIndex).FindAll(static member => member.p_creature is { isDesTroyed: false }) ?? [];
}

/// <summary>Plays an animation. Arguments: the team, the animation, and 0 to wait until all members have finished.</summary>
public sealed class SATeamAction(scenario_protoItem row, string[] args) : SATeam(row, args)
{
    int num;

    public override void Start()
    {
        var members = Members(Number(1));
        var action = Text(2);
        var isAwaited = Number(3) == 0;
        foreach (var figure in members.Select(static member => member.p_creature!))
        {
            figure.setAction(action, isAwaited ? _ =>
            {
                if (!IsDispose) figure.setAction(ScenarioConstants.Idle);
                if (++num == members.Count) setFininsh();
            } : null);
        }
        if (!isAwaited || members.Count == 0) setFininsh();
    }
}

/// <summary>Moves a team. Arguments: the duration in milliseconds, the team, the destination, and 1 to play the running animation.</summary>
public sealed class SATeamMove(scenario_protoItem row, string[] args) : SATeam(row, args)
{
    List<BattleBaseController> members = [];
    Vector3 offset;
    float m_time, m_curTime;
    bool needAction;

    public override void Start()
    {
        m_time = Number(1);
        members = Members(Number(2));
        needAction = Number(4) == 1;
        offset = Point(3).Position - BattleFormation.CenterOf(Number(2)).toVector3();
        if (m_time == 0)
        {
            Go(1);
            setFininsh();
        }
        else Play(ScenarioConstants.Run);
    }

    protected override void onUpdateFinish(int frameTime)
    {
        var step = Math.Min(frameTime, m_time - m_curTime);
        m_curTime += step;
        Go(step / m_time);
        if (m_curTime < m_time) return;
        Play(ScenarioConstants.Idle);
        setFininsh();
    }

    void Go(float share) => members.ForEach(member => member.p_creature!.setPositionAcc(offset * share));

    void Play(string action)
    {
        if (needAction) members.ForEach(member => member.p_creature!.setAction(action));
    }
}
