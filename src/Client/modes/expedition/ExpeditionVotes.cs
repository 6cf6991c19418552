namespace Client;

/// <summary>
/// The current vote for next week's lucky heroes (the heroes who will be stronger on expeditions), and the last three finished votes.
/// </summary>
public sealed class ExpeditionVoteInfoData(expedition_vote_info_s2c msg)
{
    public ExpeditionHistoryVoteData p_cur_data { get; } = new(msg.voting);
    public ExpeditionHistoryVoteData p_last_data { get; } = new(msg.last_data);
    public ExpeditionHistoryVoteData p_history_data_1 { get; } = new(msg.history_data_1);
    public ExpeditionHistoryVoteData p_history_data_2 { get; } = new(msg.history_data_2);

    public List<ExpeditionHistoryVoteData> GetAllHistoryDatas() =>
        [.. new[] { p_history_data_1, p_history_data_2 }.Where(static vote => vote.GetIsHadData())];

    /// <summary>Whether the hero has won one of the last three votes, and therefore cannot be elected now.</summary>
    public bool GetIsLastVote(int protoId) => p_last_data.GetIsContainProto(protoId) || GetAllHistoryDatas().Exists(vote => vote.GetIsContainProto(protoId));
}

public sealed class ExpeditionHistoryVoteData(expedition_history_vote vote)
{
    /// <summary>The name of the voting period, as sent by the server.</summary>
    public string p_phase { get; } = vote.phase;
    public List<ExpeditionVoteVo> p_list { get; } = [.. vote.list.Select(static each => new ExpeditionVoteVo(each))];

    public bool GetIsHadData() => p_list.Count > 0;

    public bool GetIsContainProto(int protoId) => p_list.Exists(vote => vote.p_protoid == protoId);
}

public sealed class ExpeditionVoteVo(int protoid)
{
    public ExpeditionVoteVo(expedition_vote vote) : this(vote.protoid) => p_votes = vote.votes;

    public int p_protoid { get; } = protoid;
    public int p_votes { get; private set; }

    public void UpdateVotes(int votes) => p_votes = votes;
}
