using System.Collections;
using System.Numerics;
using System.Reflection;
using Engine;

namespace Client.Tests.Feedback;

public class HubTests : GameFixture
{
    readonly SlowAssets slow;
    readonly List<string> calls = [];

    public HubTests()
    {
        LoadGameTables();
        GameInterface.sceneAssetMgr = slow = new SlowAssets(Assets);
        GameTemplates.Shared.Create("UI/UIRoot").Name = "UIRoot";
        UIManager.Instance.start();
    }

    static UICenterManager Hub => UICenterManager.Instance;

    Action RecordCall(string name) => () => calls.Add(name);

    string[] Screens =>
        [.. UIManager.Instance.mainUILayer!.Children.Where(node => node.Exists()).Select(node => node.Name).Where(name => !name.EndsWith("Layer"))];

    [Fact]
    public void Only_the_latest_requested_screen_remains()
    {
        Hub.changeMainUI(1, RecordCall("city"));
        LoadingManager.Instance.ShowLoading(LoadingType.WIAIACTION);
        Hub.changeMainUI(3, RecordCall("battle"));
        Hub.changeMainUI(3, RecordCall("battle again"));
        Assert.Equal(2, slow.Waiting);
        slow.Deliver();
        World.Step();
        Assert.Equal(["battle", "battle again"], calls);
        Assert.Equal(["BattleUI"], Screens);
        Assert.Equal(2, slow.Held.Count);
        // Going home cancels a battle that is still loading, and closes the loading screen that waits for it.
        Hub.closeBattleWnd();
        Hub.changeMainUI(3, RecordCall("never"));
        Hub.changeMainUI(2, RecordCall("visit"));
        Assert.Empty(LoadingManager.Instance.ActiveTypes);
        slow.Deliver();
        Hub.changeMainUI(1, RecordCall("home"));
        Hub.changeMainUI(5, RecordCall("no such screen"));
        World.Step();
        Assert.Equal(["battle", "battle again", "visit", "home"], calls);
        Assert.Equal(["MainUI"], Screens);
        Hub.closeMainWnd();
        World.Step();
        Assert.Empty(Screens);
        Assert.Empty(slow.Held);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Labels_above_figures_are_hidden_during_camera_moves_and_building_selection()
    {
        var (upper, heads) = (UIManager.Instance.mainUIUpHeadLayer!, UIManager.Instance.mainUIHeadLayer!);
        Hub.onCameraPull(true);
        Assert.Equal((false, false), (upper.Active, heads.Active));
        Hub.SetIsInZombieRegist(true);
        Hub.CleanPull();
        Assert.Equal((true, false), (upper.Active, heads.Active));
        Hub.SetIsInZombieRegist(false);
        Assert.Equal((true, true), (upper.Active, heads.Active));
    }

    /// <summary>Maps methods of the hub to the methods of the screen that they call. Only contains methods whose names differ.</summary>
    static readonly Dictionary<string, string> renamedMethods = new()
    {
        ["UpdataTips"] = "UpdateTips", ["GetMainUIActivityGuildArea"] = "GetTopActivityUI", ["getTargetTransformByItemid"] = "getItemFlyTransform",
        ["onCityPrepare"] = "setJoinCityFinShow", ["InitBattle"] = "logicInit", ["OnBattleGuideTrigger"] = "OnBattleTriggerGuide",
        ["onUseActionUnitsAndReNew"] = "onUseActionUnits", ["onHadTriggerBreakScheme"] = "onHadTriggerBreakThrough", ["OnBattleBigRoundIn"] = "OnBigRoundIn",
    };

    /// <summary>Methods that do more than pass a message to a screen, and are therefore not tested here.</summary>
    static readonly string[] own =
    [
        "changeMainUI", "closeMainWnd", "closeBattleWnd", "closeTerritory", "setMainUILayerActive", "onHideOrShowWndToChangeMainUI", "SetIsPullCamera",
        "SetIsFocusBuilding", "SetIsInZombieRegist", "UpdateHeadLayerShow", "onBattleEndShow", "doClean", "reset", "StepBack",
    ];

    static IEnumerable<MethodInfo> Messages() => typeof(UICenterManager).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
        .Where(method => !method.IsSpecialName && !own.Contains(method.Name));

    [Fact]
    public void Every_message_is_passed_to_the_screen_with_all_arguments()
    {
        Hub.p_mainWnd = Recorder.Make<IMainUI>(calls);
        Hub.m_battleWnd = Recorder.Make<IBattleUI>(calls);
        Hub.p_territoryUI = Recorder.Make<IGuildTerritoryUI>(calls);
        Assert.InRange(Messages().Count(), 70, 100);
        foreach (var method in Messages())
        {
            calls.Clear();
            var arguments = method.GetParameters().Select((parameter, i) => Sample(parameter.ParameterType, i)).ToArray();
            method.Invoke(Hub, arguments);
            var expected = $"{renamedMethods.GetValueOrDefault(method.Name, method.Name)}({string.Join(", ", arguments.Select(Recorder.Text))}";
            Assert.All(calls, call => Assert.StartsWith(expected, call));
            Assert.NotEmpty(calls);
        }
    }

    [Fact]
    public void Messages_without_a_screen_do_not_block_the_game()
    {
        foreach (var method in Messages())
        {
            calls.Clear();
            var result = method.Invoke(Hub, [.. method.GetParameters().Select(parameter => parameter.ParameterType == typeof(Action) ? RecordCall(parameter.Name!) : Sample(parameter.ParameterType, 0))]);
            var waits = method.GetParameters().Any(parameter => parameter.Name == "fincall");
            Assert.Equal(waits ? ["fincall"] : [], calls);
            Assert.True(result is null or true || result.Equals(Vector3.Zero) || result.Equals(Vector2.Zero), method.Name);
        }
    }

    static object? Sample(Type type, int index) =>
        type == typeof(int) ? index + 7 : type == typeof(long) ? 70L + index : type == typeof(bool) ? true : type == typeof(string) ? "text"
        : type == typeof(Action) ? () => { } : type.IsEnum ? Enum.GetValues(type).GetValue(1) : type.IsAssignableTo(typeof(IList)) ? Activator.CreateInstance(type)
        : type.GetConstructor([]) is { } maker ? maker.Invoke([]) : null;

    public class Recorder : DispatchProxy
    {
        List<string> recordedCalls = [];

        public static T Make<T>(List<string> calls) where T : class
        {
            var made = Create<T, Recorder>();
            ((Recorder)(object)made).recordedCalls = calls;
            return made;
        }

        public static string Text(object? value) =>
            value is null or string ? $"{value}" : value.GetType().IsValueType ? $"{value}" : $"{value.GetType().Name}{value.GetHashCode()}";

        protected override object? Invoke(MethodInfo? method, object?[]? args)
        {
            recordedCalls.Add($"{method!.Name}({string.Join(", ", args!.Select(Text))})");
            return method.ReturnType.IsValueType && method.ReturnType != typeof(void) ? Activator.CreateInstance(method.ReturnType) : null;
        }
    }
}
