namespace Client;

/// <summary>The outposts that the player must beat in Undertown, and which of them are beaten.</summary>
public sealed class GCChallengeStage
{
    public List<GCOutpostVo> p_outpost_list { get; } = [];

    public void UpdateChallengeStage(gc_challenge_stage msg)
    {
        p_outpost_list.Clear();
        p_outpost_list.AddRange(msg.outpost_list.Select(static outpost => new GCOutpostVo(outpost)));
    }

    public void UpdateOutpostBeaten(int outpostId, byte beaten_tag) => Find(outpostId)?.UpdateOutpostBeaten(beaten_tag);
    public bool GetOutpostIsHadBeaten(int outpostId) => Find(outpostId)?.GetOutpostIsHadBeaten() == true;

    public bool GetSelfFinishOutpost() => p_outpost_list.TrueForAll(static outpost => outpost.GetOutpostIsHadBeaten());

    GCOutpostVo? Find(int outpostId) => p_outpost_list.Find(outpost => outpost.p_outpostid == outpostId);
}

/// <param name="msg">The outpost's data. Its outpostid is the ID of a row in battle_outpost_proto.</param>
public sealed class GCOutpostVo(gc_outpost msg)
{
    const byte BeatenTag = 1;

    public int p_outpostid { get; } = msg.outpostid;
    public byte p_beaten_tag { get; private set; } = msg.beaten_tag;

    public void UpdateOutpostBeaten(byte beaten_tag) => p_beaten_tag = beaten_tag;
    public bool GetOutpostIsHadBeaten() => p_beaten_tag == BeatenTag;
}
