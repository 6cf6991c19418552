/*
 * Checks how braces in node paths expand to lists and which ranges are rejected.
 */
namespace Engine.Tests;

public sealed class NodePathTests
{
    [Theory]
    [InlineData("star{1..3}/{a,b}", "star1/a star1/b star2/a star2/b star3/a star3/b")]
    [InlineData("{a{1..2},b}", "a1 a2 b")]
    public void Braces_expand_to_several_nodes(string path, string expected) => Assert.Equal(expected, string.Join(' ', NodePaths.Expand(path)));

    /// <summary>
    /// The second range has 4,000,000,001 numbers, more than an int can hold, so a count in int
    /// would wrap to a negative value and slip past an upper limit.
    /// </summary>
    [Theory]
    [InlineData("star{1..2000000000}")]
    [InlineData("star{-2000000000..2000000000}")]
    [InlineData("star{3..1}")]
    [InlineData("star{1..3")]
    public void Invalid_range_throws_an_error(string path) => Assert.Throws<FormatException>(() => NodePaths.Expand(path));
}
