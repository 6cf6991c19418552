/*
 * Base for tests that need a running battle with visible figures. The constructor prepares the
 * interface and the model cache, Stand then builds the battle from heroes and monsters, and Figure
 * looks up a fighter's figure, which requires that Stand has run.
 */
using Client.Tests.Battle;
using Client.Tests.Windows;

namespace Client.Tests.Entity;

public abstract class FigureFixture : BattleFixture
{
    protected const int Rowan = 50101;

    protected FigureFixture()
    {
        Interface.Build();
        ModelCacheManager.Instance.start();
    }

    protected BattleCore Core { get; private set; } = null!;

    protected BattleCore Stand(hero_bdata[] heroes, params hero_bdata[] monsters)
    {
        var data = Data(heroes, monsters);
        // The core must be known to the manager, with its figure factory set, before Begin starts
        // the battle.
        Core = BattleManager.Instance.p_BattleCore = new BattleCore(data, BattleType.MAIN_QUEST) { MakeFigure = MakeFigure };
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        return Begin(data, Core);
    }

    protected static GOBaseCreature MakeFigure(BaseData data)
    {
        var figure = new GOBaseCreature(data, isControlHero: false) { IsCreateFromBattle = true };
        figure.create(null);
        return figure;
    }

    protected GOBaseCreature Figure(long id) => Core.getCreatureById(id)!.p_creature!;

    public override void Dispose()
    {
        ModelCacheManager.Instance.clearAll();
        base.Dispose();
    }
}
