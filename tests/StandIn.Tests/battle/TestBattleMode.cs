namespace StandIn.Tests;

/// <summary>
/// A configurable mode for tests, which handles battles of every type. It must be inserted before the server's own modes, since the first suitable
/// mode is used.
/// </summary>
sealed class TestBattleMode : IFeature, IBattleMode
{
    /// <summary>The price of a battle, in stamina.</summary>
    public int Price;
    public rw[] Rewards = [];
    public Func<Role, Stage, IEnumerable<Combatant>> GetTeam = static (role, _) => Combatant.OwnHeroes(role);
    public Action<Role, Battle, BattleOutcome> OnEnded = static (_, _, _) => { };
    public bool IsClosed;

    public bool Handles(BattleType type) => true;

    public IEnumerable<Combatant> Team(Role role, Stage stage) => GetTeam(role, stage);

    public void Begin(Role role, Battle battle)
    {
        role.Pay(ResourceTypeDefine.PHYSICAL, Price);
        Refusal.If(IsClosed, Refusal.TooEarly);
    }

    public BattleEnd End(Role role, Battle battle, BattleOutcome outcome)
    {
        Refusal.If(IsClosed, Refusal.TooEarly);
        OnEnded(role, battle, outcome);
        return new BattleEnd(outcome.IsWon, outcome.IsWon ? Rewards : []);
    }
}
