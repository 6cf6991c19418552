/*
 * Fills an enemy cell with a monster and its traits, then checks the icons, the boss mark and the
 * click.
 */
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Battle;

/// <summary>Tests the list cell that shows an enemy in windows outside battles.</summary>
public sealed class EnemyHeadTests : WindowFixture
{
    [Theory]
    [InlineData(154_010, true, new[] { 1005, 1014, 1010 }, "1014:-31 1010:0 1005:31")]
    [InlineData(101_010, false, new[] { 1005, 1006 }, "1006:-15 1005:16")]
    [InlineData(101_010, false, new int[0], "")]
    public void Enemy_tile_shows_monster_traits_from_the_highest_number(int monster, bool isBoss, int[] features, string shown)
    {
        var cell = GameTemplates.Shared.Find("UI/" + PathManager.BASE_ENEMY_CELL_PATH)!.Create(UIManager.Instance.wndLayer).Add<BaseEnemyCell>();
        var chosen = new List<object>();
        var enemy = new BaseEnemyCellVo(monster, [.. features]);
        cell.SetData(enemy);
        World.Run(2);
        // Pairs the visible icons with p_features by position, so the list itself must be sorted
        // too: 1005, 1014, 1010 become 1014, 1010, 1005, centred around 0.
        Assert.Equal(shown, string.Join(' ', cell.Node.Child("specialpos").Children.Where(static icon => icon.Active).Select((icon, i) => $"{enemy.p_features[i]}:{icon.LocalPosition.X}")));
        Assert.Equal(isBoss, cell.Node.Child("bosstag").Active);
        // The first click comes before a handler is set. It must do no harm, and chosen must hold
        // one entry after the second click.
        Hand.Click(cell.Node.Child("headpos/bgsp"));
        cell.p_chooseFunc = chosen.Add;
        Hand.Click(cell.Node.Child("headpos/bgsp"));
        Assert.Equal([enemy], chosen);
    }
}
