namespace Client.Tests.Places;

public sealed class MapPictures : PlaceFixture
{
    public static TheoryData<int> Maps => [10001, 10002, 10003, 10004, 20001, 20002, 20003, 20004, 20005, 20006];

    [Theory]
    [MemberData(nameof(Maps))]
    public void Screenshot_of_a_map(int sceneId) => Draw($"map-{sceneId}", () =>
    {
        Go(sceneId);
        World.Run(20);
    });
}
