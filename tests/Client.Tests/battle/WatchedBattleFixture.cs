using System.Numerics;
using Client.Tests.Windows;
using Engine;
using static Shared.AttrKeyDefine;
using static Client.Tests.Battle.BattleFixture;

namespace Client.Tests.Battle;

/// <summary>The base class for tests that run a battle and show the battle's screen. The battle advances one step per frame.</summary>
public abstract class WatchedBattleFixture : ContentFixture
{
    const string BoardPath = "BattleCommandUnitSetWnd/RightBottom/unitpos";

    static readonly int[] heroes = [50101, 20101, 20201, 30101];

    protected BattleCore core = null!;

    protected static Node Screen => UIManager.Instance.mainUILayer!.GetAll<BattleUIWnd>().Single().Node;
    protected static BattleCommandUnitSetCell[] Row => [.. Screen.Child(BoardPath).GetAll<BattleCommandUnitSetCell>().OrderByDescending(cell => cell.Node.LocalPosition.X)];

    protected static BattleData Fight(int foeHp = 4000)
    {
        hero_bdata[] foes = [.. Enumerable.Range(1, 3).Select(position => Monster(position, (ATTR_HP, foeHp), (ATTR_HPMAX, foeHp), (ATTR_CLOTH_DISPLAYID, 30201)))];
        return BattleFixture.Data([.. heroes.Select(OwnHero)], foes);
    }

    protected static hero_bdata OwnHero(int id, int index)
    {
        var row = servant_hero_proto.Instance.Find($"{id}")!;
        return Fighter(index + 1, false, [row.skill_1, row.skill_2, row.skill_3], (ATTR_PROTOID, id), (ATTR_CLOTH_DISPLAYID, row.resId), (ATTR_LEVEL, 30));
    }

    /// <summary>Prepares a battle and shows its screen, but does not run the first step yet.</summary>
    /// <param name="hasFigures">Whether the fighters are visible.</param>
    protected void Begin(BattleData data, BattleType type = BattleType.MAIN_QUEST, bool hasFigures = false)
    {
        core = new BattleCore(data, type, screen: UICenterManager.Instance) { p_isBreakSchemeOpen = true, MakeFigure = hasFigures ? CreateFigure : null, Casts = new SkillCloseUps() };
        BattleManager.Instance.p_BattleCore = core;
        BattleManager.Instance.p_battleType = type;
        BattleManager.Instance.p_statu = BattleManager.BattleMgrStatu.FIGHTING;
        UICenterManager.Instance.changeMainUI(3, null);
        World.Run(5);
        BattleFixture.Begin(data, core);
    }

    static GOBaseCreature CreateFigure(BaseData data)
    {
        var figure = new GOBaseCreature(data, isControlHero: false);
        figure.create(null);
        return figure;
    }

    protected void Run(Func<bool> isDone, string otherwise)
    {
        for (var frame = 0; frame < 20_000 && !isDone(); frame++)
        {
            core.onUpdate(BattleDefine.FRAME_TIME);
            World.Step();
        }
        Assert.True(isDone(), $"{otherwise}\n{string.Join('\n', Errors)}");
    }

    protected bool IsMyTurn => core.GetIsCanChooseUnit && core.IsInSelfChooseSkillCommand && UICenterManager.Instance.GetUnitIsRemoveAndCreateActionFin();

    protected static Vector2 CentreOf(BattleCommandUnitSetCell cell) => Hand.Middle(cell.Node.Child("choosewd"));

    protected static BattleBuff Put(BattleBaseController fighter, int id, int rounds)
    {
        var row = new SkillBuffData();
        row.initSkillBuffData(id, 1);
        var buff = new BattleBaseControllerBuff(fighter, fighter, row, true, null) { p_origionRound = rounds };
        fighter.p_buffMgr.addBuff(buff, fighter, false);
        return buff;
    }
}
