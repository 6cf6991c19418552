using static Shared.ExpeditionDefine;

namespace Client;

/// <summary>A site of the expedition, and the remaining health of its enemies, in thousandths of their maximum.</summary>
public sealed class ExpeditionSiteVo(expedition_site site)
{
    public ushort p_site { get; private set; } = site.site;
    public ushort p_hp_permillage { get; private set; } = site.hp_permillage;

    public expedition_site_protoItem? Row => expedition_site_proto.Instance.FindById(p_site);
    public SITE_TYPE Type => (SITE_TYPE)(Row?.type ?? 0);
    public battle_outpost_protoItem? Outpost => battle_outpost_proto.Instance.FindById(Row?.outpostId ?? 0);

    public void UpdateSiteData(expedition_site site) => (p_site, p_hp_permillage) = (site.site, site.hp_permillage);

    /// <summary>The ID of the model shown at the site. 0 if there is none.</summary>
    public int GetModelResId() => StageLeader.Of(Row?.outpostId ?? 0)?.modelid ?? 0;
}
