using Client;
using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class VoteTests : HeroWindowFixture
{
    [Fact]
    public void Covered_window_offers_a_new_vote_after_midnight()
    {
        Next<expedition_vote_info_s2c>(ExpeditionManager.Instance.send_expedition_query_vote_c2s);
        var window = WaitForWindow(EXPEDITION_VOTE_WND);
        var hero = window.GetAll<ExpeditionVoteCell>().First(static cell => cell.Node.Child("voteBtn").Active).GetDataId();
        Next<expedition_vote_success_s2c>(() => ExpeditionManager.Instance.send_expedition_vote_c2s((int)hero));
        Assert.False(HasButton());
        PopWindowManager.Instance.open(HEROLIST_WND);
        var cover = WaitForWindow(HEROLIST_WND);
        Next<expedition_vote_info_s2c>(() => AdvanceClock(TimeSpan.FromDays(1), static () => ExpeditionManager.Instance.GetVoteProtoId() == 0));
        World.Run(10);
        Assert.True(cover.ActiveInHierarchy);
        PopWindowManager.Instance.hide(HEROLIST_WND, false);
        World.Run(60);
        Assert.True(HasButton());
        Assert.Equal([], Errors);

        bool HasButton() => window.GetAll<ExpeditionVoteCell>().Single(cell => hero.Equals(cell.GetDataId())).Node.Child("voteBtn").Active;
    }
}
