using Client;

namespace StandIn.Tests;

/// <summary>The first hour, as it is meant to be, and with somebody who breaks off each step once.</summary>
public sealed class FirstHourTests : NewcomerFixture
{
    readonly HashSet<int> brokenOff = [];
    bool isRestless;

    protected override bool LeavesAt(int step)
    {
        if (isRestless && brokenOff.Add(step) && !ExploreManager.Instance.GetIsExploreScene()) BreakOff();
        return false;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lessons_lead_from_the_first_ruin_to_the_infirmary(bool isRestless)
    {
        this.isRestless = isRestless;
        Assert.True(PlayHour());
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}

/// <summary>The program ends at each step once, without a word, and the player begins it again. Run with "--long".</summary>
public sealed class BrokenHourTests
{
    /// <summary>In the battle of the beginning.</summary>
    const int FirstStep = 101;

    [Fact(Explicit = true)]
    public async Task Whoever_is_cut_off_at_every_step_comes_as_far()
    {
        await using var servers = await Servers.Start();
        var met = new HashSet<int>();
        for (var isOver = false; !isOver;)
        {
            using var visit = new Visit(servers, met);
            isOver = visit.IsOver();
        }
        Assert.True(met.Count > 30 && met.Contains(FirstStep), string.Join(' ', met));
    }

    /// <summary>The first one begins with the story of how it all began.</summary>
    sealed class Visit(Servers servers, HashSet<int> met) : NewcomerFixture(servers, met.Count == 0 ? static role => role.State<RoleRecord>().KnowsBeginning = false : null)
    {
        protected override bool LeavesAt(int step) => met.Add(step);

        public bool IsOver()
        {
            var isOver = PlayHour();
            Assert.True(Errors.Count == 0, string.Join("\n", Errors));
            return isOver;
        }
    }
}
