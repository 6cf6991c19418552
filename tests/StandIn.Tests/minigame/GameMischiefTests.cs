using static Client.WndNameDefine;

namespace StandIn.Tests;

public sealed class GameMischiefTests : RandomInputFixture
{
    [Theory(Explicit = true)]
    [InlineData(1, OPENBOXGAME_WND)]
    [InlineData(2, STONEFALL_WND)]
    [InlineData(3, UNIONMAP_WND)]
    [InlineData(4, FLAPPYBIRD_WND)]
    [InlineData(5, FALLMAN_WND)]
    public void Random_clicks_in_minigames(int seed, string game) => Play(seed, game, "Game", "StoneFall", "UnionMap", "Preview", "FlappyBird", "FallMan", "Explore");
}
