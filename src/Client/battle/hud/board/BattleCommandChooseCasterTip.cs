/*
 * Keeps at most one caster marked: setChooseData darkens the screen, exempts the hero from it and
 * puts a pooled badge above the head. The badge cell and the target mark share HeadPositionOf for
 * their place on the UI. The target mark stands apart from the caster's state and reports a tap
 * through its callback.
 */
namespace Client;

/// <summary>Marks the hero who will act. Only tutorials and scripts use this.</summary>
public sealed class BattleCommandChooseCasterTip : WoxComponent
{
    readonly List<BattleCommandChooseCasterTipCell> m_tipcells = [];
    CellPool<BattleCommandChooseCasterTipCell>? pool;
    BattleBaseController? m_caster;

    static BattleCore Battle => BattleManager.Instance.p_BattleCore!;

    /// <summary>
    /// Pass null to remove the mark and the darkening. Passing the current caster again does
    /// nothing, so the badge's animation doesn't restart.
    /// </summary>
    public void setChooseData(BattleBaseController? caster)
    {
        if (caster == m_caster) return;
        pool ??= new(Node.Child("ChooseHeroTip"), Node);
        // The previous hero must leave the black camera before m_caster is replaced, or two heroes
        // would stand out.
        if (m_caster is not null) Battle.RemoveHeroInBlackCamera(m_caster);
        pool.ReturnAll(m_tipcells);
        m_caster = caster;
        if (caster is null)
        {
            Battle.ClearCommandBlackCamera();
            return;
        }
        CameraManager.Instance.ShowBlackScreen();
        Battle.AddHeroInBlackCamera(caster);
        var cell = pool.Take();
        m_tipcells.Add(cell);
        cell.SetData(caster);
    }
}

public sealed class BattleCommandChooseCasterTipCell : WoxComponent
{
    public void SetData(BattleBaseController controller)
    {
        var badge = Node.Child("pos/ChooseHeroTip");
        badge.Get<UISprite>()!.SpriteName = $"ct_normal_{controller.p_data.getValueInt32(AttrKeyDefine.ATTR_LOCATION_INDEX)}_di";
        // The badge hides itself when its animation ends, but the hero stays highlighted until
        // setChooseData gets another caster or null.
        badge.GetOrAdd<QorPlayAnimtion>().PlayAndReset("ChooseHerotip", () => Node.Active = false);
        Node.Position = HeadPositionOf(controller);
    }

    /// <summary>
    /// Prefers the billboard, then the creature's location, and uses the zero vector if there is no
    /// creature. The position is taken once, so a mark doesn't follow a moving fighter.
    /// </summary>
    internal static Vector3 HeadPositionOf(BattleBaseController controller) =>
        GameUtils.ChangePosFormWorldToUI(controller.p_creature?.getBillBord()?.Position ?? controller.p_creature?.getLocation() ?? default);
}

/// <summary>A mark above a fighter. The player can tap it to choose the fighter. Only tutorials and scripts use this.</summary>
public sealed class BattleCommandChooseSingleTargetCell : WoxComponent
{
    public Action<BattleBaseController>? p_onChooseFunc;

    BattleBaseController m_herocontroller = null!;

    public BattleBaseController GetData() => m_herocontroller;

    /// <summary>
    /// Returns the widget on the same node that receives the tap in SetData.
    /// </summary>
    public UIWidget getGuideArea() => Node.Child("choosewd").Get<UIWidget>()!;

    public void SetData(BattleBaseController controller)
    {
        m_herocontroller = controller;
        Node.Child("choosesp").Get<UISprite>()!.SpriteName = controller.p_teamIndex == BattleDefine.BATTLE_TEAM_DEFENCE_INDEX ? "xuanting_hong" : "xuanting_lv";
        Node.Position = BattleCommandChooseCasterTipCell.HeadPositionOf(controller);
        Node.Child("choosewd").OnClick(() => p_onChooseFunc?.Invoke(m_herocontroller));
    }
}
