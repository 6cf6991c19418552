namespace Client;

/// <summary>
/// Gives a buff when a round or a wave begins. The effect's values are, in this order: one of the constants below, the receivers, the buff's ID, the
/// number of levels to add, the required form of the owner (some fighters change their form during a battle), a condition, and the chance.
/// </summary>
[EffectKind(SpellEffectDefine.SPELL_EFFECT_DEACTIVE_ADD_BUFF)]
public sealed partial class BattleEffectAddBuff
{
    const int EachRound = 1, WaveStart = 2, LaterRounds = 3;

    public override void on_big_round_in(bool ismaintarget)
    {
        if (Arg(0) == EachRound || Arg(0) == LaterRounds && Core.p_currentWaveroundNum != 1) TryGiveBuffs();
    }

    public override void on_start_battle()
    {
        if (Arg(0) == WaveStart) TryGiveBuffs();
    }

    public override void on_restart_battle() => on_start_battle();

    /// <summary>
    /// The random number must be generated before the condition is checked. In the opposite order, there would be no random number if the condition
    /// is not met, and all later random numbers of the battle would change.
    /// </summary>
    void TryGiveBuffs()
    {
        if (!Self.GetIsMeetModel(Arg(4)) || Roll() > Arg(6) || GetBattleEffectCondition(Arg(5), null, null) == 0) return;
        var receivers = getBuffTargets();
        foreach (var receiver in receivers) GiveBuff(Arg(2), receiver, p_caster, Arg(3));
        if (receivers.Count > 0) onTempEffectTrigger(true);
    }

    /// <summary>
    /// Returns the fighters who get the buff. Depending on the effect's values, they can include fighters who have no health left but do not count as
    /// dead yet.
    /// </summary>
    List<BattleBaseController> getBuffTargets() => Arg(1) switch
    {
        1 => [Self],
        2 => Friends,
        3 => Enemies,
        4 => LivingMembersOf(Self.p_teamIndex).FindAll(friend => friend != Self),
        5 when PickOne(LivingMembersOf(Self.p_teamIndex)) is { } friend => [friend],
        6 when PickOne(LivingMembersOf(Self.p_enemyTeamIndex)) is { } enemy => [enemy],
        _ => [],
    };

    List<BattleBaseController> LivingMembersOf(int team) => Core.getTeamAllControllerWithDead(team).FindAll(member => !member.isDead);
}
