namespace StandIn.Tests;

/// <summary>Tests what the servers keep of deleted roles and of the games of older servers.</summary>
public sealed class FolderTests : RoleFixture
{
    const int Hero = 40101, BotId = 9_013;

    [Fact]
    public async Task Deleted_role_is_removed_from_all_lists()
    {
        var leaver = await Player.CreateInGame(Servers, "Leaver");
        await Player.Ask(new hero_assess_publish_c2s(Hero, "Good with tea."));
        var comment = (await Ask<hero_assess_info_s2c>(new hero_assess_query_c2s(Hero, 2))).content_list.Single();
        foreach (var deed in (base_message[])[new hero_assess_publish_c2s(Hero, "Better with soup."), new hero_assess_like_c2s(comment.id), new building_info_like_c2s(Player.RoleId)])
            await leaver.Ask(deed);
        Servers.Host.Server.Run(game => game.Store.Get<GuestListPioneers>(nameof(GuestListPioneers)).First = leaver.RoleId);

        await leaver.Ask(new role_delete_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(8);
        await leaver.LogIn();
        await leaver.Enter(leaver.RoleId);
        Assert.Single((await leaver.Ask(new client_back_home_c2s())).OfType<role_delete_suc_s2c>());
        await Player.Ask(new building_query_visit_record_c2s());

        Assert.DoesNotContain(leaver.RoleId, WithRole(static role => role.Game.Registry.Roles.Values));
        Assert.Equal([Registry.Name], Servers.ReadSaved().Where(document => document.Value.Contains($"{leaver.RoleId}"))
            .Select(static document => document.Key).Where(name => !name.StartsWith("answers") && !name.StartsWith("accounts") && !name.StartsWith($"roles/{leaver.RoleId}")));
    }

    /// <summary>The deleted role's client is still running, and a new player has taken the role's name.</summary>
    [Fact]
    public async Task Deleted_player_cannot_continue_and_does_not_affect_the_names_new_owner()
    {
        var leaver = await Player.CreateInGame(Servers, "Leaver");
        await leaver.Ask(new role_delete_c2s());
        Servers.Clock.Ahead += TimeSpan.FromDays(8);
        await leaver.LogIn();
        await leaver.Enter(leaver.RoleId);
        Assert.Single((await leaver.AskAll([new client_back_home_c2s(), new fetch_http_msg_c2s()])).OfType<role_delete_suc_s2c>());
        await Player.Ask(new modify_name_gender_c2s("Leaver"));
        Assert.Empty((await leaver.Ask(new client_back_home_c2s())).OfType<role_delete_suc_s2c>());
        Assert.Empty((await leaver.Ask(new modify_name_gender_c2s("Ghost"))).OfType<modify_name_gender_success_s2c>());
        Assert.Equal((Player.RoleId, 0), WithRole(role => (role.Game.Registry.Roles["leaver"], role.Game.Registry.Roles.GetValueOrDefault("ghost"))));
        Assert.Single((await leaver.Ask(new create_role_request_c2s("Newcomer", 1))).OfType<create_role_succese_s2c>());
    }

    /// <summary>
    /// Each of a role's documents is named after the class that it stores, without the enclosing class. Two classes with the same name would share a
    /// document.
    /// </summary>
    [Fact]
    public void Every_document_class_has_a_unique_name() =>
        Assert.Empty(typeof(IFeature).Assembly.GetTypes()
            .Where(static type => type is { IsClass: true, IsAbstract: false } && char.IsLetter(type.Name[0]) && type.GetConstructor(Type.EmptyTypes) is not null
            && type.GetFields().Any(static field => !field.IsStatic))
            .GroupBy(static type => type.Name).Where(static same => same.Count() > 1).Select(static same => same.Key));

    /// <summary>Older servers had only a dozen simulated players, so a player may have the same name as a simulated player of this version.</summary>
    [Fact]
    public async Task Saved_games_of_older_servers_lose_nothing()
    {
        const string name = "alba";
        await Servers.ChangeSaved((Registry.Name, registry =>
        {
            var roles = registry["Roles"]!.AsObject();
            foreach (var newer in roles.Where(static role => (long)role.Value! is >= BotId and < 10_000).Select(static role => role.Key).Append("captain").ToArray())
                roles.Remove(newer);
            roles[name] = Player.RoleId;
        }));
        Assert.Equal(Player.RoleId, WithRole(role => role.Game.Registry.Roles[name]));
        Assert.Empty((await Player.Ask(new inspect_role_buildings_c2s(BotId))).OfType<inspect_role_buildings_s2c>());
        Assert.NotEmpty((await Ask<inspect_role_buildings_s2c>(new inspect_role_buildings_c2s(BotId + 1))).buildings);
        Assert.Equal(500, WithRole(role => role.Count(Shared.ResourceTypeDefine.GOLD)));
    }
}
