/*
 * Tapping the bubble only sends the hero's ID to the server; the bubble is not removed here but by
 * the hero's creature, for example when the server reports success.
 */
namespace Client;

/// <summary>A speech bubble above a hero in the town who wants to talk.</summary>
public sealed class BuildingInteraCreatureHead(BaseData hero, int interId) : InterationSign("Building/BuildingInteraCreatureHead", SignRank.Call)
{
    protected override void Fill(Node head) => head.Add<BuildingInteraCreatureHeadUI>().setData(hero, interId);
}

[Template("Building/BuildingInteraCreatureHead")]
public sealed partial class BuildingInteraCreatureHeadUI : WoxComponent
{
    [Node("infonode/quan")] Node m_bgBtn;
    [Node("infonode/quan/iconsp")] UISprite m_tipSp;

    public void setData(BaseData data, int interId)
    {
        // Keeps the sprite from the template if the interaction has no row or the row has no icon.
        m_tipSp.SpriteName = hero_interaction_proto.Instance.FindById(interId)?.tip_icon ?? m_tipSp.SpriteName;
        m_bgBtn.OnClick(() => CampInteractiveManager.Instance.send_camp_interactive_do_c2s(data.getValueInt64(AttrKeyDefine.ATTR_ID)));
    }
}
