using System.Globalization;
using Client.Tests.Windows;
using Engine;
using static Client.WndNameDefine;

namespace Client.Tests.Exploration;

/// <summary>Tests that the dialogues of a level only have speakers who can be with the player at that time.</summary>
public sealed class RoadTalkTests : WindowFixture
{
    const int Ottilie = 50401, Rowan = 50101, Pim = 20101, Bram = 20201;
    const int FirstDialogue = 10011, FenceDialogue = 10022, Floor = 20022;

    static string Name(int hero) => Texts.Text(servant_hero_proto.Instance.FindById(hero)!.namekey);

    void StartExploration(params int[] heroes)
    {
        Heroes.Heroes.SetOwned([.. heroes.Select(static (proto, i) => Heroes.Heroes.Of(i + 1, proto))]);
        ExploreManager.Instance.recv_explore_return_s2c(SampleRun.Return(Floor, 49));
        Settle();
    }

    /// <summary>Returns the speakers of a dialogue up to its first question.</summary>
    List<string> SpeakersOf(int paragraph)
    {
        List<string> names = [];
        GuideManager.Instance.OpenTalkParagraph(paragraph, null);
        for (var seconds = 0; seconds < 60 && !Windows.isOpen(SCENARIO_OPTION_WND) && Windows.getWndByname(SCENARIOTALK_WND_NAME) is ScenarioTalkWnd talk; seconds++)
        {
            RunSeconds(1);
            var name = talk.Node.Child("node/Con") is { Active: true } words ? words.Child("NameLb").Get<UILabel>()!.Text : "";
            if (name.Length > 0 && names.LastOrDefault() != name) names.Add(name);
            talk.onShowNextTalk();
        }
        return names;
    }

    [Theory]
    [InlineData(new[] { Rowan, Pim, Bram }, new[] { Pim, Bram })]
    [InlineData(new[] { Rowan, Bram }, new[] { Rowan, Bram })]
    [InlineData(new[] { Rowan }, new[] { Rowan, Ottilie })]
    public void Team_member_replaces_an_absent_speaker(int[] team, int[] speakers)
    {
        StartExploration(team);
        Assert.Equal(speakers.Select(Name), SpeakersOf(FenceDialogue));
    }

    /// <summary>Only checks the first two chapters. After them, the player has all heroes who speak in dialogues.</summary>
    [Fact]
    public void Speakers_in_the_first_chapters_are_always_present()
    {
        const int chapters = 2, paragraphs = 10_000, card = 100_000;
        List<string> strangers = [];
        foreach (var line in talk_show_config.Instance._table)
        {
            if (!int.TryParse(line.group, CultureInfo.InvariantCulture, out var group) || group / paragraphs is 0 or > chapters) continue;
            var (type, speaker, mode) = line.who_say switch
            {
                (int)ScenarioTalkDefine.TalkOpenType.LEFT => (line.type, line.actor_id, line.modetype),
                (int)ScenarioTalkDefine.TalkOpenType.RIGHT => (line.right_type, line.right_actor_id, line.right_modetype),
                _ => default,
            };
            var met = explore_chapter_proto.Instance.FindById(group / paragraphs)!.rewards[0].list[0] - card;
            if (type != (int)ScenarioTalkDefine.MODETYPE.HERO || mode == ScenarioTalkDefine.ReplaceableMode || speaker == Ottilie || speaker == met || IsOwnHero(line))
                continue;
            strangers.Add($"talk {group}: {Name(speaker)}");
        }
        Assert.Empty(strangers);
    }

    /// <summary>Whether a line is only shown to players whose first hero speaks it.</summary>
    static bool IsOwnHero(talk_show_configItem line) => line.group == $"{FirstDialogue}"
        && class_proto.Instance._table.Exists(row => row.model_id == line.actor_id || row.model_id == line.right_actor_id);
}
