/*
 * Fills the home city with one building of each type in the table that is no obstacle, and with
 * all obstacles, and takes one picture. The server's list goes in first, then the city is entered,
 * and the picture waits until the buildings report that they stand.
 */
using Client.Tests.Places;

namespace Client.Tests.City;

/// <summary>The home city with every kind of building, for the eye.</summary>
public sealed class TownPictures : PlaceFixture
{
    [Fact]
    public void Every_building_stands_in_the_town() => Draw("town", () =>
    {
        // Buildings are numbered from 1001 on; obstacles keep the id of their own row.
        var id = 1000;
        BuildingManager.Instance.recv_building_init_s2c(new building_init_s2c(
        [
            .. building_proto.Instance._table.Where(row => row.own_type != (int)BuildingDefine.BuildingMainOwnType.OBSTACLE).Select(row => Stand(++id, row, 1)),
            .. obstacle_proto.Instance._table.Select(row => Stand(int.Parse(row.id), building_proto.Instance.Find($"{row.type}")!, 0, row.init_pos)),
        ], [], [], [], []));
        Go(City);
        // Set by the callback of ShowBuildings, so the wait lasts as long as the loading does.
        var stands = false;
        BuildingCityManager.Instance.ShowBuildings(true, () => stands = true, null);
        RunUntil(() => stands);
        World.Run(4);
    });

    /// <summary>
    /// Without a place of its own, where at is 0, a building goes to the bornpos of its row.
    /// </summary>
    static building Stand(int id, building_protoItem row, int level, int at = 0) =>
        new(new building_base(id, int.Parse(row.id), at == 0 ? row.bornpos : at, 1, level, 0, 0, 0, [], 0, 0, [], 0, 0, 0, 0, 0, 0), []);
}
