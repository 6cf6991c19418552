namespace Client;

/// <summary>A speech bubble with a hero's words, and the Trust that the player has gained.</summary>
public sealed class BuildingInteraResultHead(BaseData hero, int interId, int addfaver) : InterationSign("Building/BuildingInteraResultHead", SignRank.Answer)
{
    protected override void Fill(Node head) => head.Add<BuildingInteraResultHeadUI>().setData(hero, interId, addfaver);
}

[Template("Building/BuildingInteraResultHead")]
public sealed partial class BuildingInteraResultHeadUI : WoxComponent
{
    [Node("infonode/quan")] UISprite m_bgSp;
    [Node("infonode/quan/tipLb")] UILabel m_tipLb;
    [Node("infonode/FlyGo")] UITweenPosition m_favoraddTween;
    [Node("infonode/FlyGo/favaddLb")] UILabel m_addfavlerLb;

    /// <summary>The height by which the text with the gained Trust rises.</summary>
    const int RiseHeight = 90;
    /// <summary>The initial distance between the speech bubble and the text that shows the gained Trust.</summary>
    const int DistanceToBubble = 26;

    /// <summary>Below this level of the player's character, the speech bubble also explains the purpose of Trust.</summary>
    const int TrustHintEndLevel = 10;

    /// <summary>The difference between the height of the speech bubble and that of its text.</summary>
    int m_origiondis;

    public void setData(BaseData herodata, int interId, int addfaver)
    {
        var reply = Text(hero_interaction_proto.Instance.FindById(interId)?.dialogstr ?? "");
        var hint = MainCharManager.Instance.getAttrValueInt32(AttrKeyDefine.ATTR_LEVEL) < TrustHintEndLevel ? Text("TRUST_HELPS_STR") : "";
        m_tipLb.Text = hint.Length > 0 ? $"{reply}\n[FFB256]{hint}[-]" : reply;
        m_bgSp.Height = m_origiondis + m_tipLb.Height;
        m_addfavlerLb.Text = $"{Text("FAVOR_TITLE_STR")} +{addfaver}";
        m_favoraddTween.From = new(0, m_bgSp.Node.LocalPosition.Y + m_bgSp.Height + DistanceToBubble, 0);
        m_favoraddTween.To = m_favoraddTween.From + new Vector3(0, RiseHeight, 0);
        m_favoraddTween.Duration = Math.Max(m_favoraddTween.Duration, ReadingTime.Of(reply + hint));
        m_favoraddTween.SetFinished(() => BuildingCityManager.Instance.p_interationMgr.OnFaverShowEnd(herodata.getValueInt64(AttrKeyDefine.ATTR_ID)));
        m_favoraddTween.Reset();
        m_favoraddTween.PlayForward();
    }

    protected override void onCreated() => m_origiondis = m_bgSp.Height - m_tipLb.Height;
}
