namespace Client;

/// <summary>The buttons for the selected plot, in an arc above it.</summary>
[Template("GuildTerritory/GuildTerritoryUI", "infonode/territorynode")]
public sealed partial class GuildTerritoryActionUI : WoxComponent
{
    [Node("actionnode")] Node m_actionnode;
    [Node("actionnode/center")] Node m_centerpos;
    [Node("actionnode/infoBtn")] Node m_infoBtn;
    [Node("actionnode/changeBtn")] Node m_changeBtn;
    [Node("actionnode/guardBtn")] Node m_guardBtn;
    [Node("actionnode/guardheroBtn")] Node m_guardheroBtn;
    [Node("actionnode/driveBtn")] Node m_driveBtn;
    [Node("actionnode/expandBtn")] Node m_expandBtn;

    readonly List<Node> m_showactionBtns = [];
    GuildTerritoryCellGo? m_chooseCellGo;

    public void SetOnChooseTerritory(GuildTerritoryCellGo plot)
    {
        m_chooseCellGo = plot;
        UpdataPos();
        updateShowType();
    }

    public void SetNoChooseTerritory() => m_chooseCellGo = null;

    public void UpdataPos()
    {
        if (m_chooseCellGo is not null)
            m_actionnode.Position = GameUtils.ChangePosFormWorldToUI(GuildTerritoryCityManager.Instance.GetTilePosToWorldPos(m_chooseCellGo.GetPosition()));
    }

    public void OnAddTerritory() => updateShowType();
    public void OnUpdateGuard(int pos) => Refresh(pos);
    public void OnUpdateDrive(int pos) => Refresh(pos);

    protected override void onCreated()
    {
        Bind(m_infoBtn, "GROUP_SELFINFO_CHECK_STR", WndNameDefine.GUILDTERRITORY_INFO_WND, isClose: true);
        Bind(m_changeBtn, "GUILD_TERRITORY_CHANGE", WndNameDefine.GUILDTERRITORY_CHANGE_WND, isClose: true);
        Bind(m_expandBtn, "GUILD_TERRITORY_EXPAND_STR", WndNameDefine.GUILDTERRITORY_EXPAND_WND, isClose: true);
        Bind(m_guardBtn, "GUILD_TERRITORY_GUARD", WndNameDefine.GUILDTERRITORY_GUARDINFO_WND, isClose: false);
        Bind(m_guardheroBtn, "GUILD_TERRITORY_GUARD_HERO", WndNameDefine.GUILDTERRITORY_GUARDHERO_WND, isClose: false);
        Bind(m_driveBtn, "GUILD_TERRITORY_DRIVE", WndNameDefine.GUILDTERRITORY_DRIVE_WND, isClose: false);
    }

    /// <param name="isClose">Whether the camera moves close to the plot. Only useful for windows that do not cover the plot.</param>
    void Bind(Node button, string caption, string window, bool isClose)
    {
        button.Child("btnLb").Get<UILabel>()!.Text = Text(caption);
        button.OnClick(() =>
        {
            if (m_chooseCellGo is not { } plot) return;
            if (isClose) GuildTerritoryCityManager.Instance.SetFocusChoosingTerritory();
            PopWindowManager.Instance.open(window, [plot.GetData()]);
        });
    }

    void Refresh(int pos)
    {
        if (m_chooseCellGo?.GetPosition() == pos) updateShowType();
    }

    void updateShowType()
    {
        m_showactionBtns.ForEach(static button => button.Active = false);
        m_showactionBtns.Clear();
        if (m_chooseCellGo is { } plot) m_showactionBtns.AddRange(ButtonsFor(plot.GetData()));
        PlayShowActions();
    }

    IEnumerable<Node> ButtonsFor(GuildTerritoryVo plot)
    {
        if (!plot.GetIsOpen()) return plot.GetIsCanOpen() ? [m_expandBtn] : [];
        if (!plot.GetIsHadGuardRole()) return [m_infoBtn, m_changeBtn, m_guardBtn];
        if (!plot.GetIsSelfGuard()) return [m_infoBtn, m_changeBtn];
        return plot.GetIsHadDrive() ? [m_infoBtn, m_changeBtn, m_guardheroBtn] : [m_infoBtn, m_changeBtn, m_guardheroBtn, m_driveBtn];
    }

    void PlayShowActions()
    {
        GuideManager.Instance.HideCurGuideShow();
        foreach (var (i, button) in m_showactionBtns.Index())
        {
            var point = m_centerpos.Child($"pos{m_showactionBtns.Count}_{i + 1}");
            button.LocalPosition = m_centerpos.LocalPosition + point.LocalPosition;
            button.Active = true;
        }
        GuideManager.Instance.ShowCurGuideShow(true);
    }
}
