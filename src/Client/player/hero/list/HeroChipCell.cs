/*
 * Shows one stack of shards with its progress towards a hero. Each time the cell is filled,
 * initCell looks up the hero for the shards, and ShowProgress compares the stack with the number
 * needed. A full stack gets a particle effect, whose key is kept in m_chipeffect until the effect
 * is removed. Taps go to Compose, which asks the player before it sends the request.
 */
namespace Client;

/// <summary>Shards of a hero. A tap combines them into the hero if there are enough.</summary>
[Template("HeroList/HeroListWnd", "CentreNode/CellNode/ChipContent/Cell")]
public sealed partial class HeroChipCell : NewQorBaseCell<ItemVo>
{
    [Node("bg")] Node bg;
    [Node("bg/roleTexture")] Node m_roleTexture;
    [Node("bg/CompoundNode")] Node m_completeGo;
    [Node("bg/CompoundNode/Label")] UILabel m_completeLb;
    [Node("bg/CompleteBar")] UIProgressBar m_completeBar;
    [Node("bg/CompleteBar/Label")] UILabel m_completeRateLb;
    [Node("bg/NameLb")] UILabel m_nameLb;

    servant_hero_protoItem? m_protoData;
    int m_chipeffect;

    int Count => m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_COUNT);

    int ShardsNeeded => HeroShards.NeededFor(m_protoData);

    protected override void registEvent() => bg.OnClick(Compose);

    protected override void initCell()
    {
        m_protoData = HeroShards.HeroOf(m_data);
        if (m_protoData is null) return;
        HeroListManager.Instance.SetHeroStar(bg.GetOrAdd<SelfLoadTexTure>(), m_protoData.star);
        if (model_config.Instance.FindById(m_protoData.resId) is { } model) m_roleTexture.GetOrAdd<SelfLoadTexTure>().LoadTeatureMat(model.HalfPicture, null);
        m_nameLb.Text = Text(m_protoData.namekey);
        UIUtils.setStarlabelColor(m_nameLb, m_protoData.star);
        ShowProgress(m_protoData.star);
    }

    protected override void onDestroyed() => RemoveEffect();

    void ShowProgress(int star)
    {
        // The cast prevents integer division: 30 of 50 shards give 0.6 instead of 0.
        m_completeBar.Value = Count / (float)ShardsNeeded;
        m_completeRateLb.Text = Text("COMMON_FENHAO_STR", Count, ShardsNeeded);
        // The cell may already have an effect from its previous data. It must go before
        // m_chipeffect is overwritten, or its key would be lost.
        RemoveEffect();
        m_completeGo.Active = Count >= ShardsNeeded;
        if (m_completeGo.Active)
            m_chipeffect = UIParticleEffectManager.Instance.addUIParticleFX("HeroInfoWnd", "", HeroListManager.Instance.getChipEffect(star), m_completeGo,
                0, uiTop: m_completeLb, RQAdd: 1, rectRestric: true);
    }

    void RemoveEffect()
    {
        // A key of 0 means that there is no effect. The manager may be null, for which the removal
        // is skipped.
        if (m_chipeffect != 0) Global.uiEffectMgr?.removeFXByKey(m_chipeffect);
        m_chipeffect = 0;
    }

    void Compose()
    {
        if (Count < ShardsNeeded)
        {
            Notify("HEROLIST_CHIP_COM_STR_1");
            return;
        }
        // Reads the slot before the dialog opens, so that the request is for the tapped stack even
        // if the cell shows another one by the time the player confirms.
        var slot = m_data.getValueInt32(ItemAttrKey.ITEM_ATTR_SLOT);
        DialogManager.Instance.showDialog(Text("LIST_CHIPCOMPOUNDMSG_STR"), _ => HeroListManager.Instance.send_hero_chip_compose_c2s(slot));
    }
}
