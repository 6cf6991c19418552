using System.Reflection;
using Client.Tests.Windows;
using Engine;

namespace Client.Tests.Items;

public sealed class ReceivedRewardTests : WindowFixture
{
    /// <summary>The game would be broken if it handled fewer messages with rewards.</summary>
    const int MinMessages = 70;

    /// <summary>
    /// Messages whose rewards appear in an open window, in town or as a tip. The last three are about rewards that the player gets later or has already
    /// seen.
    /// </summary>
    static readonly Type[] shownElsewhere =
    [
        typeof(auto_benefit_recv_success_s2c), typeof(explore_collect_recv_success_s2c), typeof(explore_quest_recv_box_success_s2c), typeof(explore_sweep_success_s2c),
        typeof(friend_recv_all_gift_success_s2c), typeof(friend_recv_gift_success_s2c), typeof(hero_time_quest_close_s2c), typeof(sally_result_s2c), typeof(step_quest_recv_step_s2c),
        typeof(zombie_clean_weak_success_s2c), typeof(zombie_click_kill_success_s2c), typeof(zombie_tide_start_s2c), typeof(zombie_update_tide_acc_rewards_s2c),
        typeof(mirror_fight_result_s2c),
    ];

    [Fact]
    public void Received_rewards_are_shown()
    {
        List<string> hidden = [];
        var count = 0;
        foreach (var type in typeof(rw).Assembly.GetTypes().Where(static type => type.Name.EndsWith("_s2c", StringComparison.Ordinal)).Except(shownElsewhere))
        {
            if (type.GetField("rewards") is not { } field || field.FieldType != typeof(rw[])) continue;
            var message = (base_message)CreateEmpty(type);
            field.SetValue(message, new rw[] { new(ResourceTypeDefine.GOLD, 4, 0), new(4011, 815, 0) });
            if (!NetMsgDispatch.Instance.DispatchEvnet(message)) continue;
            count++;
            World.Run(40);
            if (!UIManager.Instance.uiRoot!.GetAll<UILabel>().Any(static label => label.Node.ActiveInHierarchy && label.Text.Contains("815")))
                hidden.Add(type.Name);
            Windows.hideAll();
            World.Run(30);
        }
        Assert.Equal([], hidden);
        Assert.Equal([], Errors);
        Assert.True(count >= MinMessages, $"only {count} messages with rewards are handled");
    }

    static object CreateEmpty(Type type)
    {
        var created = Activator.CreateInstance(type)!;
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
        {
            if (field.FieldType.IsArray) field.SetValue(created, Array.CreateInstance(field.FieldType.GetElementType()!, 0));
            else if (field.FieldType == typeof(string)) field.SetValue(created, "");
            else if (field.FieldType.IsAssignableTo(typeof(packobject))) field.SetValue(created, CreateEmpty(field.FieldType));
        }
        return created;
    }
}
