/*
 * Passes battle texts on to one FlyNewBattleWord, which drops them outside a battle or while its
 * template is not ready.
 */
namespace Client;

public sealed partial class FlyWordManager
{
    public FlyNewBattleWord p_newbattleFly { get; } = new();

    public void UpdatePosWhenCamearChange() => p_newbattleFly.UpdatePosWhenCamearChange();

    public void showNewBattleFly(GOBaseCreature target, FlyBattleWordCellData.NewBattleFlyType type, long[] args) =>
        p_newbattleFly.showBattleFly(target, type, args);

    public void showBattleBuffSpellResultBuffType(GOBaseCreature target, SpellBuffedType type)
    {
        switch (type)
        {
            // FlyBattleWordCell picks the words for Resist from the type alone, so these arguments
            // do not affect them.
            case SpellBuffedType.RESIST: showNewBattleFly(target, FlyBattleWordCellData.NewBattleFlyType.Resist, [32, 0, 0]); break;
            // For Damage, the first argument is the kind that ShowDamage branches on, and the
            // second is the number, where 0 gives no digits.
            case SpellBuffedType.IMMU: showNewBattleFly(target, FlyBattleWordCellData.NewBattleFlyType.Damage, [30, 0, 0]); break;
            case SpellBuffedType.PARALYSIS_RESIST: showNewBattleFly(target, FlyBattleWordCellData.NewBattleFlyType.Damage, [31, 0, 0]); break;
        }
    }

    /// <summary>Does nothing by itself. Scripts can replace this method.</summary>
    public void showBattleResistFly(GOBaseCreature target, int buffResistType, int rateDec) { }
}
