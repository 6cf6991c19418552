using Client.Tests.Exploration;
using Client.Tests.Windows;
using Engine;
using static Shared.RankDefine;
using static Client.Tests.Arena.Rivals;

namespace Client.Tests.Arena;

public sealed class RankTests : WindowFixture
{
    Node ShowRanks(rank_infos_s2c ranks)
    {
        RankManager.Instance.recv_rank_infos_s2c(ranks);
        World.Run(60);
        Assert.Equal([], Errors);
        return Windows.getWndByname(ranks.type == (int)RankType.MIRROR ? WndNameDefine.MIRROR_RANK_WND : WndNameDefine.RANK_PLACE_WND)!.Node;
    }

    static string TextOf(Node row, string path) =>
        row.Find(path) is { ActiveInHierarchy: true } node ? node.Get<UILabel>()?.Text ?? node.Get<UISprite>()!.SpriteName : "";

    [Fact]
    public void Each_ranking_is_requested_once()
    {
        using var outbox = new Outbox();
        var wall = ShowRanks(Ranks(RankType.ACHIEVE_POINT, 57, Place(1, 9), Place(4, 5)));
        var rows = wall.GetAll<PlaceCell>().Where(static row => row.Node.ActiveInHierarchy).OrderByDescending(static row => row.Node.Position.Y).Select(static row => row.Node).ToArray();
        Assert.Equal(["paihang_1 9", " 4 5", " 57 40"],
            rows.Select(static row => string.Join(' ', ((string[])["bg/IconNode/bigRank", "bg/IconNode/NormalRank/Label", "bg/CompleteNode/nameLb"]).Select(path => TextOf(row, path))
            .Where(static (text, i) => i != 1 || text.Length > 0))));

        var tabs = wall.GetAll<BaseIconTab>()[0].getAllCells();
        Hand.Click(tabs[1]);
        Assert.Equal("rank_infos 3", outbox.Read());
        ShowRanks(Ranks(RankType.BE_LIKED_TIMES, 0));
        Assert.Equal((true, false), (wall.Child("NoneGo").Active, wall.Child("CentreNode").Active));
        Hand.Click(tabs[0]);
        Assert.Equal(("", true), (outbox.Read(), wall.Child("CentreNode").Active));
    }

    [Fact]
    public void Expedition_rankings_have_their_own_tabs()
    {
        using var outbox = new Outbox();
        RankManager.Instance.openExpenditionRank();
        Assert.Equal("rank_infos 5", outbox.Read());
        var wall = (PlaceWnd)ShowRanks(Ranks(RankType.RANK_TYPE_EXPEDITION_HELL, 0, Place(1, 9))).Get<BaseWnd>()!;
        Assert.Equal((5, 2, false), (wall.Node.GetAll<BaseIconTab>()[0].getAllCells().Count, wall.getindexWithType(7), wall.Node.Child("CentreNode/Bottom").Active));
        Assert.Equal("", outbox.Read());
    }

    [Fact]
    public void Players_cannot_fight_themselves_in_the_ranking()
    {
        using var outbox = new Outbox();
        MainCharManager.Instance.initBaseData(new o(7, []));
        var best = ShowRanks(Ranks(RankType.MIRROR, 2, Place(1, 9, id: 8, heroes: 4), Place(2, 5, id: 7, heroes: 2)));
        var rows = best.GetAll<MirrorRankCell>().Where(static row => row.Node.ActiveInHierarchy).ToArray();
        Assert.Equal([true, false], rows.Select(static row => row.Node.Child("bgsp/fightBtn").Active));
        Assert.Equal([4, 2], rows.Select(static row => row.Node.GetAll<BaseHeroCell>().Count));
        Hand.Click(rows[0].Node.Child("bgsp/fightBtn"));
        Assert.Equal("mirror_test_fight 8", outbox.Read());
    }
}
