using Client;

namespace StandIn.Tests;

/// <summary>A mode that has battles of every type, as a test wants them. It goes in front of the servers' own.</summary>
sealed class TrialMode : IFeature, IBattleMode
{
    /// <summary>In stamina.</summary>
    public int Price;
    public rw[] Rewards = [];
    public Func<Role, Stage, IEnumerable<Combatant>> Who = static (role, _) => Combatant.Own(role);
    public Action<Role, Battle, BattleOutcome> Ended = static (_, _, _) => { };
    /// <summary>The time for it is over.</summary>
    public bool IsClosed;

    public bool Leads(BattleManager.BattleType type) => true;

    public IEnumerable<Combatant> Team(Role role, Stage stage) => Who(role, stage);

    public void Begin(Role role, Battle battle)
    {
        role.Pay(ResourceTypeDefine.PHYSICAL, Price);
        Refusal.If(IsClosed, Refusal.TooEarly);
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        Refusal.If(IsClosed, Refusal.TooEarly);
        Ended(role, battle, outcome);
        return new BattleEnd(outcome.IsWon, outcome.IsWon ? Rewards : []);
    }
}
