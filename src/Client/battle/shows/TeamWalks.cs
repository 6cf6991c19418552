/*
 * Runs the living members of a team from where they stand to their destinations, and finishes once
 * they have all arrived. TryStart has Send record a Walker with start, end and duration for them,
 * and OnUpdate then moves the figures along straight lines by elapsed time. Subclasses decide
 * where a fighter goes (TargetOf) and what happens at the end (Arrive): ActionMove returns
 * fighters to their formation, and ActionEscape hides them.
 */
namespace Client;

/// <summary>Base class for actions in which all members of a team run to their own destinations.</summary>
/// <param name="speed">The speed, in units of the scene per second.</param>
public abstract class TeamWalk(int teamIndex, float speed) : ActionBase
{
    sealed class Walker(BattleBaseController fighter, GOBaseCreature figure, Vector3 from, Vector3 to, float total)
    {
        public readonly BattleBaseController Fighter = fighter;
        public readonly GOBaseCreature Figure = figure;
        public readonly Vector3 From = from, To = to;
        public readonly float Total = total;
        public float Time;
        /// <summary>
        /// Limits Arrive to one call per walker, since OnUpdate visits early arrivals again while
        /// others still run.
        /// </summary>
        public bool HasArrived;
    }

    readonly List<Walker> m_movingCreatures = [];

    protected static BattleCore Battle => BattleManager.Instance.p_BattleCore!;

    protected abstract Vector3 TargetOf(BattleBaseController fighter, Vector3 from);
    protected abstract void Arrive(BattleBaseController fighter, GOBaseCreature figure);

    public override void TryStart()
    {
        IsActing = true;
        Battle.teamMembersForeach(Send, teamIndex);
    }

    /// <summary>
    /// Dead fighters and those without a live figure get no walker, so Arrive is not called for
    /// them either. With no walkers at all, the first OnUpdate finishes the action.
    /// </summary>
    void Send(BattleBaseController fighter)
    {
        if (fighter.isDeadHp || fighter.p_creature is not { isDesTroyed: false } figure) return;
        var from = figure.getLocation();
        var to = TargetOf(fighter, from);
        // The duration is in milliseconds, like frameTime: a distance of 6 at speed 3 gives 6 *
        // 1000 / 3 = 2000.
        m_movingCreatures.Add(new Walker(fighter, figure, from, to, Vector3.Distance(from, to) * 1000 / speed));
        if (to != from) figure.setRotationY(UtilsGame.caclLookAtAngleY(from, to));
        figure.setAction("run");
    }

    public override void OnUpdate(int frameTime)
    {
        var isAnyUnderWay = false;
        foreach (var walker in m_movingCreatures)
        {
            walker.Time += frameTime;
            if (walker.Time <= walker.Total)
            {
                isAnyUnderWay = true;
                walker.Figure.setPosition(Vector3.Lerp(walker.From, walker.To, walker.Time / walker.Total), false);
            }
            else if (!walker.HasArrived)
            {
                walker.HasArrived = true;
                // Time has passed Total here, so the end point is set directly.
                walker.Figure.setPosition(walker.To, false);
                Arrive(walker.Fighter, walker.Figure);
            }
        }
        IsFininsh = !isAnyUnderWay;
    }
}

public sealed class ActionMove(int teamIndex, float speed) : TeamWalk(teamIndex, speed)
{
    protected override Vector3 TargetOf(BattleBaseController fighter, Vector3 from) => fighter.FormationPosition.toVector3();

    protected override void Arrive(BattleBaseController fighter, GOBaseCreature figure)
    {
        fighter.MoveToFormation();
        fighter.procReadyToBattleAction();
    }
}

/// <summary>Lets a team flee until it is out of sight.</summary>
public sealed class ActionEscape(int teamIndex, float speed) : TeamWalk(teamIndex, speed)
{
    const float EscapeDistance = 12, MaxSideOffset = 3;

    protected override Vector3 TargetOf(BattleBaseController fighter, Vector3 from)
    {
        // The sign sends the team away from x = 0: a center at x = -5 gives -1, so x falls by 12.
        var side = MathF.Sign(BattleFormation.CenterOf(fighter.p_teamIndex).x);
        return from + new Vector3(side * EscapeDistance, 0, GameUtils.getRandom(2 * (int)MaxSideOffset) - MaxSideOffset);
    }

    protected override void Arrive(BattleBaseController fighter, GOBaseCreature figure) => figure.setVisible(false);
}
