using System.Text.Json;

namespace StandIn.Tests;

/// <summary>
/// Sends random requests while time passes, and checks that the client always knows the current state of the player, items, heroes and buildings. Run
/// with "--long"; a failure shows the requests after which an update was missing.
/// </summary>
public sealed class ClientSyncTests : SweepFixture
{
    const int Requests = 12_000, RequestsPerClockJump = 100;

    static readonly JsonSerializerOptions serializerOptions = new() { IncludeFields = true };

    readonly SortedDictionary<string, string> clientValues = [];
    Player player = null!;

    [Theory(Explicit = true)]
    [InlineData(1)]
    [InlineData(2)]
    public async Task Client_state_matches_the_server_after_random_requests(int seed)
    {
        var dice = new Random(seed);
        player = await servers.CreateSettledPlayer("Listener", new SampleGuild(), new SampleLand());
        var forger = new RandomRequests(servers, dice);
        Receive(forger, await player.Enter(player.RoleId));
        Type[] requests = [.. forger.Requests.Except(sessionEndingRequests)];
        SortedDictionary<string, string> missed = [];
        for (var i = 1; i <= Requests; i++)
        {
            if (i % RequestsPerClockJump == 0) servers.Clock.Ahead += TimeSpan.FromMinutes(dice.Next(1, 600));
            var request = i % RequestsPerClockJump == 0 ? null : forger.Make(requests[dice.Next(requests.Length)]);
            Receive(forger, await player.Ask(request));
            var truth = ServerValues();
            foreach (var key in truth.Keys.Union(clientValues.Keys).Where(key => truth.GetValueOrDefault(key) != clientValues.GetValueOrDefault(key)).ToArray())
            {
                missed.TryAdd($"{request?.GetType().Name ?? "time"}: {KeyWithoutId(key)}", $"{key} is {truth.GetValueOrDefault(key)}, but the client received {clientValues.GetValueOrDefault(key)}");
                if (truth.TryGetValue(key, out var now)) clientValues[key] = now;
                else clientValues.Remove(key);
            }
        }
        Assert.True(missed.Count == 0, string.Join('\n', missed.Select(static each => $"{each.Key}: {each.Value}")));
    }

    static string KeyWithoutId(string key) => string.Join(' ', key.Split(' ').Where(static (_, i) => i != 1));

    void Receive(RandomRequests forger, base_message[] messages)
    {
        foreach (var message in messages)
        {
            forger.LearnFrom(message);
            Receive(message);
        }
    }

    void Receive(base_message message)
    {
        switch (message)
        {
            case init_role_info_s2c one: RecordValues("role 0", one.role_attr.attrs); break;
            case object_update_s2c one: RecordValues("role 0", one.attrs); break;
            case init_onhands_item_s2c all: foreach (var item in all.items) RecordValues(item); break;
            case add_item_s2c one: RecordValues(one.item_attr); break;
            case update_item_s2c one: RecordValues($"item {one.itemid}", one.attrs); break;
            case update_item_list_s2c all: foreach (var item in all.item_attrs) RecordValues($"item {item.itemid}", item.attrs); break;
            case delete_item_s2c one: RemoveValues($"item {one.itemid} "); break;
            case hero_init_s2c all: foreach (var hero in all.heros) RecordValues($"hero {hero.objectid}", hero.attrs); break;
            case hero_add_s2c all: foreach (var hero in all.heros) RecordValues($"hero {hero.objectid}", hero.attrs); break;
            case hero_update_statu_s2c one: RecordValues($"hero {one.heroid}", one.kvs); break;
            case hero_delete_s2c all: foreach (var hero in all.heroids) RemoveValues($"hero {hero} "); break;
            case building_init_s2c all: foreach (var building in all.buildings) RecordValues(building); break;
            case building_add_building_s2c one: RecordValues(one.data); break;
            case building_update_building_base_s2c one: RecordValues(one.base_data); break;
            case building_update_building_effects_s2c one: clientValues[$"building {one.id} effects"] = Text(one.changed_effects); break;
            case building_update_endurance_s2c one: clientValues[$"building {one.building_id} endurance"] = $"{one.endurance}"; break;
            case building_update_fault_s2c one: clientValues[$"building {one.building_id} fault"] = $"{one.is_fault}"; break;
            case building_update_countdown_s2c one: clientValues[$"building {one.building_id} work"] = $"{one.countdown_type}"; break;
            case building_move_s2c one: (clientValues[$"building {one.building_id} at"], clientValues[$"building {one.building_id} turned"]) = ($"{one.start_coordinate}", $"{one.direction}"); break;
            case building_update_stock_s2c all: foreach (var stock in all.list) clientValues[$"building {stock.building_id} stock"] = Text(stock.stock); break;
            case building_delete_building_s2c all: foreach (var building in all.building_ids) RemoveValues($"building {building} "); break;
        }
    }

    SortedDictionary<string, string> ServerValues()
    {
        SortedDictionary<string, string> received = new(clientValues);
        clientValues.Clear();
        servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            RecordValues("role 0", role.Attributes().attrs);
            foreach (var item in role.Items()) RecordValues(item);
            foreach (var hero in role.Company.Heroes) RecordValues($"hero {hero.Id}", HeroAttributes.Of(role, hero));
            foreach (var building in role.Town.Buildings) RecordValues(role.ToWire(building));
        });
        SortedDictionary<string, string> truth = new(clientValues);
        clientValues.Clear();
        foreach (var (key, value) in received) clientValues[key] = value;
        return truth;
    }

    void RecordValues(string what, kvobject[] numbers)
    {
        foreach (var number in numbers) clientValues[$"{what} {number.key}"] = Text(number.value);
    }

    void RecordValues(i item) => RecordValues($"item {item.itemid}",
    [
        kvobject.Of(ItemAttrKey.ITEM_ATTR_COUNT, item.count), kvobject.Of(ItemAttrKey.ITEM_ATTR_SLOT, item.slot), kvobject.Of(ItemAttrKey.ITEM_ATTR_LEVEL, item.level),
        kvobject.Of(ItemAttrKey.ITEM_ATTR_EXP, item.exp), kvobject.Of(ItemAttrKey.ITEM_ATTR_GRADE, item.grade),
        new() { key = ItemAttrKey.ITEM_ATTR_MINOR_SKILLIDS, value = item.minor_skillids }, new() { key = ItemAttrKey.ITEM_ATTR_TBD_SKILLIDS, value = item.tbd_minor_skillids },
    ]);

    void RecordValues(building one)
    {
        RecordValues(one.base_data);
        clientValues[$"building {one.base_data.id} effects"] = Text(one.effects);
    }

    void RecordValues(building_base one)
    {
        foreach (var (what, value) in new (string, object)[] { ("type", one.type), ("at", one.start_coordinate), ("turned", one.direction), ("level", one.level), ("work", one.countdown_type),
            ("endurance", one.endurance), ("fault", one.is_fault), ("guards", Text(one.garrison)), ("efficiency", one.garrison_efficiency), ("stock", Text(one.stock)) })
            clientValues[$"building {one.id} {what}"] = $"{value}";
    }

    void RemoveValues(string what)
    {
        foreach (var key in clientValues.Keys.Where(key => key.StartsWith(what, StringComparison.Ordinal)).ToArray()) clientValues.Remove(key);
    }

    static string Text(object? value) => JsonSerializer.Serialize(value, serializerOptions);
}
