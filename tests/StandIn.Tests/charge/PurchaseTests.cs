using SQLitePCL;

namespace StandIn.Tests;

/// <summary>Tests purchases by charge ID. Goods must be delivered exactly once, and never without payment.</summary>
public sealed class PurchaseTests
{
    const int UnlimitedPack = 1021, DailyPack = 1022, ExpensivePack = 1023, MonthCardProduct = 1001, Seed = 5001, Price = 20;

    /// <summary>
    /// The server only reads the products of the test edition, whose keys begin with "4_". All other editions sell the same products.
    /// </summary>
    static readonly (string, string)[] packs =
    [
        ("recharge_proto", $$"""
        {
          "4_1": { "chargeid": 1, "getgoldnum": 60 }, "4_2": { "chargeid": 2, "getgoldnum": 300, "givegoldnum": 300, "limit": 1, "nextId": 102 }, "4_102": { "chargeid": 102, "getgoldnum": 300 },
          "4_{{MonthCardProduct}}": { "chargeid": {{MonthCardProduct}}, "type": 1, "marlusegoldnum": 300, "getgoldnum": 60 },
          "4_{{UnlimitedPack}}": { "chargeid": {{UnlimitedPack}}, "type": 16, "marlusegoldnum": {{Price}} },
          "4_{{DailyPack}}": { "chargeid": {{DailyPack}}, "type": 5, "marlusegoldnum": {{Price}} },
          "4_{{ExpensivePack}}": { "chargeid": {{ExpensivePack}}, "type": 16, "marlusegoldnum": 90000 },
        }
        """),
        ("group_purchase_proto", $$"""
        {
          "4_{{UnlimitedPack}}": { "chargeid": {{UnlimitedPack}}, "rewards": [{{Seed}}], "rewards_count": [3], "limit": 10000 },
          "4_{{DailyPack}}": { "chargeid": {{DailyPack}}, "rewards": [{{Seed}}, 4], "rewards_count": [1, 50], "limit": 2 },
          "4_{{ExpensivePack}}": { "chargeid": {{ExpensivePack}}, "rewards": [{{Seed}}], "rewards_count": [999], "limit": 9 },
        }
        """),
    ];

    [Fact]
    public async Task Thousand_purchases_with_failures_at_every_step_deliver_the_right_goods_once()
    {
        await using var servers = await Servers.Start(packs);
        var player = await Player.CreateInGame(servers, "Buyer");
        const int start = 9000, purchases = 1000;
        servers.Host.Server.Run(game => game.Role(player.RoleId)[RoleKey.Gold] = start);
        var bought = 0;
        for (var i = 0; i < purchases; i++)
        {
            var pack = i % 7 == 0 ? ExpensivePack : UnlimitedPack;
            var before = servers.Host.Server.Run(game => game.Role(player.RoleId).Count(ResourceTypeDefine.GOLD));
            // In some rounds, the server cannot save. The failed purchase must neither cost nor give the player anything.
            if (i % 97 == 5) servers.BlockSaving(raw.SQLITE_FULL);
            base_message[] answer;
            try
            {
                answer = await player.Ask(new group_purchase_buy_c2s(pack));
            }
            catch (HttpRequestException)
            {
                await servers.Restart();
                answer = await player.Post(player.LastBatch);
            }
            servers.AllowSaving();
            // Simulates a lost response: the client sends the same batch again, sometimes after a restart of the servers.
            if (i % 50 == 3) await servers.Restart();
            if (i % 3 == 0) answer = await player.Post(player.LastBatch);
            var isSold = pack == UnlimitedPack && before >= Price;
            if (isSold) bought++;
            Assert.Equal(isSold, answer.OfType<group_purchase_rewards_s2c>().Any());
            Assert.Equal(!isSold, answer.OfType<group_purchase_error_s2c>().Any());
        }
        Assert.Equal(start / Price, bought);
        servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            Assert.Equal((0, bought * 3), (role.Count(ResourceTypeDefine.GOLD), role.CountWithMails(Seed)));
        });
    }

    [Fact]
    public async Task Second_paid_month_card_extends_the_first()
    {
        await using var servers = await Servers.Start(packs);
        var player = await Player.CreateInGame(servers, "Buyer");
        servers.Host.Server.Run(game =>
        {
            var (role, card) = (game.Role(player.RoleId), game.Table<recharge_proto>().Find(Role.KeyOfProduct(MonthCardProduct))!);
            for (var i = 0; i < 2; i++) game.Get<MonthCards>().Deliver(role, card);
            Assert.Equal(60, role.State<MonthCards.Card>().EndDay - game.Today);
        });
    }

    /// <summary>
    /// App stores deliver an interrupted purchase when the game starts the next time. By then, the player may have been away for weeks.
    /// </summary>
    [Fact]
    public async Task Card_delivered_before_the_login_keeps_the_unclaimed_rewards_of_the_last_one()
    {
        await using var servers = await Servers.Start(packs);
        var player = await Player.CreateInGame(servers, "Buyer");
        Deliver();
        servers.Clock.Ahead += TimeSpan.FromDays(40);
        Deliver();
        await player.Ask(null);
        servers.Host.Server.Run(game =>
        {
            var (letter, egg) = (Assert.Single(game.Role(player.RoleId).State<Mailbox>().Letters, static letter => letter.Text == "MAIL_EGGS"), game.Table<privilege_card_proto>().First()!.rewards);
            Assert.All(egg, each => Assert.Equal(30 * each.list[1], Assert.Single(letter.Items, thing => thing.protoid == each.list[0]).count));
        });

        void Deliver() =>
            servers.Host.Server.Run(game => game.Role(player.RoleId).Deliver(game.Table<recharge_proto>().Find(Role.KeyOfProduct(MonthCardProduct))!));
    }

    /// <summary>
    /// The goods must always be delivered: players who have paid money cannot be asked to make room first, or to come back another day.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(24)]
    public async Task Purchases_with_money_are_delivered_even_without_room(int days)
    {
        await using var servers = await Servers.Start();
        var player = await Player.CreateInGame(servers, "Buyer");
        servers.Host.Server.Run(game =>
        {
            var role = game.Role(player.RoleId);
            role[RoleKey.Level] = 30;
            while (role.Company.Heroes.Count < role.HeroCapacity) role.Join(20101);
            role.FillBag();
        });
        servers.Clock.Ahead += TimeSpan.FromDays(days);
        await player.Ask(null);
        var products = servers.Host.Server.Run(game =>
        {
            foreach (var table in game.Role(player.RoleId).State<GuestList>().Groups)
                (table.State, table.Heroes) = ((byte)RecruitState.Overdue, [20101, 20201]);
            return game.Role(player.RoleId).Products.ToArray();
        });
        // Delivers each product twice, since the first delivery never exceeds a limit, but the second one can. Both deliveries must succeed.
        Assert.All([.. products, .. products], product => servers.Host.Server.Run(game => game.Role(player.RoleId).Deliver(product)));
    }

    [Fact]
    public async Task Daily_offers_have_limits_and_invalid_requests_cost_nothing()
    {
        await using var servers = await Servers.Start(packs);
        var player = await Player.CreateInGame(servers, "Buyer");
        servers.Host.Server.Run(game => game.Role(player.RoleId)[RoleKey.Gold] = 1000);

        Assert.Equal([1, 2], [await Buy(DailyPack), await Buy(DailyPack)]);
        Assert.Null(await Buy(DailyPack));
        servers.Clock.Ahead += TimeSpan.FromDays(1);
        Assert.Contains((await player.Ask(null)).OfType<group_purchase_update_s2c>().Single().list, pack => pack is { id: DailyPack, bought_times: 0 });
        Assert.Equal(1, await Buy(DailyPack));

        // ID 1 is a pack of gold, which cannot be bought with gold. The other IDs do not exist.
        foreach (var strange in new[] { 1, 0, -1, 4711, int.MaxValue }) Assert.Null(await Buy(strange));
        var prompt = (await player.Ask(new group_purchase_buy_c2s(ExpensivePack))).OfType<gold_less_s2c>().Single();
        Assert.Equal(90_000, prompt.need_count);
        servers.Host.Server.Run(game => Assert.Equal(1000 - 3 * Price, game.Role(player.RoleId).Count(ResourceTypeDefine.GOLD)));

        async Task<int?> Buy(int pack) =>
            (await player.Ask(new group_purchase_buy_c2s(pack))).OfType<group_purchase_package_update_s2c>().SingleOrDefault()?.data.bought_times;
    }

    [Fact]
    public async Task Month_card_gives_a_reward_on_each_of_thirty_days()
    {
        await using var servers = await Servers.Start(packs);
        var player = await Player.CreateInGame(servers, "Buyer");
        Assert.Empty((await player.Ask(new card_receive_mcard_c2s())).OfType<card_mcard_rewards_s2c>());
        var bought = await player.Ask(new group_purchase_buy_c2s(MonthCardProduct));
        Assert.Equal((1, 30), CardIn(bought));
        // The player's first purchase brings a gift, which can be claimed once. Later purchases bring none.
        Assert.Equal(1, bought.OfType<charge_first_state_update_s2c>().Single().state);
        Assert.Single((await player.Ask(new charge_first_rewards_c2s())).OfType<charge_first_rewards_s2c>());
        Assert.Empty((await player.Ask(new charge_first_rewards_c2s())).OfType<charge_first_rewards_s2c>());
        Assert.Empty((await player.Ask(new group_purchase_buy_c2s(UnlimitedPack))).OfType<charge_first_state_update_s2c>());
        Assert.Single((await player.Ask(new group_purchase_buy_c2s(MonthCardProduct))).OfType<group_purchase_error_s2c>());

        var claimed = 0;
        for (var day = 1; day <= 32; day++)
        {
            var answer = await player.Ask(new card_receive_mcard_c2s());
            claimed += answer.OfType<card_mcard_rewards_s2c>().Count();
            Assert.Empty((await player.Ask(new card_receive_mcard_c2s())).OfType<card_mcard_rewards_s2c>());
            servers.Clock.Ahead += TimeSpan.FromDays(1);
            Assert.Equal((day < 30 ? 1 : 0, Math.Max(0, 30 - day)), CardIn(await player.Ask(null)));
        }
        Assert.Equal(30, claimed);

        static (int State, int Left) CardIn(base_message[] answer) =>
            answer.OfType<card_update_s2c>().Single() is var card ? (card.mcard_state, card.mcard_left_days) : default;
    }
}
