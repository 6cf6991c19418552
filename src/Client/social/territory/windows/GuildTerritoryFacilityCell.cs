namespace Client;

/// <summary>A list cell for a type of facility, or for removing the current facility.</summary>
[Template("GuildTerritory/GuildTerritoryBuildingCell")]
public sealed partial class GuildTerritoryFacilityCell : QorBaseCell
{
    [Node("bgsp")] UISprite m_bgSp;
    [Node("buildingsp")] UISprite m_buildingSp;

    int m_facilitytype;

    // Two functions that receive a type of facility. The first one returns whether the type is selected, and the second one selects it. Both are null
    // if the cell cannot be selected.
    public Func<int, bool>? p_getIsChoosedFunc;
    public Action<int>? p_chooseFunc;

    /// <summary>Returns the icon for a type of facility. The type 0 is an empty plot.</summary>
    public static string IconOf(int type) => territory_facility_proto.Instance.FindById(type)?.icon ?? StringDefine.GUILD_TERRITORY_EMPTY_FACILITY;

    public override object GetData() => m_facilitytype;
    public override object GetDataId() => m_facilitytype;
    public override void OnCellClick() => OnChooseCell();

    public override void SetData(object data)
    {
        m_facilitytype = Convert.ToInt32(data);
        m_buildingSp.SpriteName = IconOf(m_facilitytype);
        UpdateChoosed();
    }

    public void UpdateChoosed()
    {
        if (p_getIsChoosedFunc is { } isChosen) m_bgSp.SpriteName = isChosen(m_facilitytype) ? "lingdi_jianzhu" : "lingdi_jianzhu1";
    }

    protected override void onCreated() => m_bgSp.Node.OnClick(OnChooseCell);

    void OnChooseCell() => p_chooseFunc?.Invoke(m_facilitytype);
}
