/*
 * Loads each map through showScene at the high quality level and draws it, failing if the map is
 * late or an error was recorded.
 */
using Engine;
using Pictures;

namespace Client.Tests.Places;

/// <summary>Every map as the player enters it, for the eye.</summary>
public sealed class MapPictures : PlaceFixture
{
    public static TheoryData<int> Maps => [10001, 10002, 10003, 10004, 20001, 20002, 20003, 20004, 20005, 20006];

    [Theory]
    [MemberData(nameof(Maps))]
    public void Map_draws(int sceneId) => PictureTest.Run(() =>
    {
        World.Enter();
        using var window = PictureTest.Open(World);
        GamePerformance.Instance.setLevel(GamePerformance.HIGH_LEVEL, false);
        var isThere = false;
        Scenes.showScene(sceneId, _ => isThere = true, _ => { }, true, true);
        window.Run(12);
        // The callback must have come within 12 frames; otherwise the recorded errors become the
        // message.
        Assert.True(isThere, string.Join('\n', Errors));
        window.Run(20, PictureTest.FileOf($"map-{sceneId}"));
        Assert.Equal([], Errors);
    });
}
