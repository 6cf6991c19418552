/*
 * Checks the attribute store of a creature: how listeners hear of changes, how health splits into
 * a lasting and a temporary part, and how constructors fill in attributes from a table. xUnit
 * makes a new instance of the class for each test case, so the record and the call list start
 * empty. The listener tests give a key its first value with init and change it with update,
 * because update ignores a key that has no value yet.
 */
namespace Client.Tests.Entity;

public class BaseDataTests : GameFixture
{
    readonly BaseData data = new();
    readonly List<string> calls = [];

    [Fact]
    public void Listeners_can_be_added_and_removed_during_a_change()
    {
        data.init(AttrKeyDefine.ATTR_LEVEL, 1);
        void Late(int key, object? old, object? now, object?[] args) => calls.Add($"late {now}");
        // Removing and adding wait until the outermost change is over. The nested update to 3
        // therefore still calls Once, and Late is called in neither round. The check for 2 ends
        // the recursion.
        void Once(int key, object? old, object? now, object?[] args)
        {
            calls.Add($"once {old}>{now} {args.Length}");
            data.removeUpdateListener(key, Once);
            data.addUpdateListener(key, Late);
            // This listener changes the value again while the listeners are being called. The remaining listeners must be called nevertheless.
            if (now is 2) data.update(key, 3, "again");
        }
        void Last(int key, object? old, object? now, object?[] args) => calls.Add($"last {now}");
        data.addUpdateListener(AttrKeyDefine.ATTR_LEVEL, Once);
        data.addUpdateListener(AttrKeyDefine.ATTR_LEVEL, Last);

        data.update(AttrKeyDefine.ATTR_LEVEL, 2);
        // The nested change finishes inside the first listener, so Last hears 3 before 2. The
        // final number of a "once" entry counts the extra arguments.
        Assert.Equal(["once 1>2 0", "once 2>3 1", "last 3", "last 2"], calls);

        calls.Clear();
        // Once ran twice and so added Late twice. One removal takes away one of the two entries.
        // The next update repeats the current value 3 and is reported nevertheless.
        data.removeUpdateListener(AttrKeyDefine.ATTR_LEVEL, Late);
        data.update(AttrKeyDefine.ATTR_LEVEL, 3);
        Assert.Equal(["last 3", "late 3"], calls);
    }

    [Fact]
    public void Failing_listener_leaves_the_record_usable()
    {
        data.init(AttrKeyDefine.ATTR_LEVEL, 1);
        void Fails(int key, object? old, object? now, object?[] args)
        {
            data.removeUpdateListener(key, Fails);
            throw new InvalidOperationException();
        }
        data.addUpdateListener(AttrKeyDefine.ATTR_LEVEL, Fails);
        // The exception reaches the caller. The next update would throw too if the removal made by
        // the failing listener were lost.
        Assert.Throws<InvalidOperationException>(() => data.update(AttrKeyDefine.ATTR_LEVEL, 2));
        data.update(AttrKeyDefine.ATTR_LEVEL, 3);
        Assert.Equal(3, data.getValueInt32(AttrKeyDefine.ATTR_LEVEL));
    }

    [Fact]
    public void Update_of_an_unset_value_is_ignored()
    {
        data.update(AttrKeyDefine.ATTR_TEMP_HP, 5L);
        Assert.Null(data.get(AttrKeyDefine.ATTR_TEMP_HP));
        LoggerHelper.Flush();
    }

    [Fact]
    public void Change_with_many_listeners_allocates_nothing()
    {
        data.init(AttrKeyDefine.ATTR_LEVEL, 1);
        var count = 0;
        for (var i = 0; i < 200; i++) data.addUpdateListener(AttrKeyDefine.ATTR_LEVEL, (_, _, _, _) => count++);
        // Boxed once here, since passing an int would allocate a box in each call. The update
        // before the measurement absorbs the costs of a first call.
        object value = 2;
        data.update(AttrKeyDefine.ATTR_LEVEL, value);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) data.update(AttrKeyDefine.ATTR_LEVEL, value);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
        Assert.Equal(200 * 101, count);
    }

    /// <summary>
    /// Each case has the current, the maximum and the temporary health, the change, and the expected new health and new temporary health.
    /// </summary>
    [Theory]
    [InlineData("hit", 300, 1000, 0, -500, 0, 0)]
    [InlineData("hit", 900, 1200, 0, 500, 1200, 200)]
    [InlineData("to temp", 100, 1000, 80, 50, 100, 100)]
    [InlineData("to fix", 100, 1000, 80, 50, 70, 0)]
    public void Health_above_the_initial_amount_is_temporary(string change, long hp, long max, long temp, long by, long expected, long expectedTemp)
    {
        data.init(AttrKeyDefine.ATTR_HP, hp);
        data.init(AttrKeyDefine.ATTR_HPMAX, max);
        data.init(AttrKeyDefine.ATTR_TEMP_HP, temp);
        // ChangeHp returns the change that really took place: 300 - 500 stops at 0 and gives -300,
        // and 900 + 500 stops at 1200 and gives 300.
        if (change == "hit") Assert.Equal(expected - hp, data.ChangeHp(by, 1000));
        else if (change == "to temp") data.ChangeHpFixToTemp(by);
        else data.ChangeHpTempToFix(by);
        // "to temp" limits 80 + 50 to the health of 100. "to fix" keeps 50 of the temporary 80 and
        // drops the other 30, so 100 becomes 70.
        Assert.Equal((expected, expectedTemp), (data.getCurHp(), data.getCurTempHp()));
    }

    [Fact]
    public void Wounds_need_care_even_at_full_health()
    {
        data.init(AttrKeyDefine.ATTR_HP, 1);
        data.init(AttrKeyDefine.ATTR_HPMAX, 3);
        // The result is in thousandths and rounded down: 1 * 1000 / 3 = 333.
        Assert.Equal(333, data.getCurHpPrecnet());
        data.init(AttrKeyDefine.ATTR_HP, 3L);
        Assert.False(data.GetIsNeedRecover());
        data.init(AttrKeyDefine.ATTR_SELF_ABNORMALS, new[] { new Pair<byte>() });
        Assert.True(data.GetIsNeedRecover());
    }

    [Fact]
    public void Hero_speed_comes_from_the_table()
    {
        LoadTable(new servant_hero_proto(), Samples.TableText([new servant_hero_protoItem { id = "50101", resId = 50101, hp = 900, speed = 7 }]));
        var level = new kvobject { key = AttrKeyDefine.ATTR_LEVEL, value = (short)3 };
        var proto = new kvobject { key = AttrKeyDefine.ATTR_PROTOID, value = 50101 };
        Assert.Equal(7, new BaseData(5L, [proto, level]).getValueInt32(AttrKeyDefine.ATTR_SPEED));
        // With the number as the last argument, a different constructor runs, which leaves the
        // speed unset.
        Assert.Null(new BaseData([proto, level], 5L).get(AttrKeyDefine.ATTR_SPEED));

        var own = new BaseData(50101, 0, 4);
        Assert.Equal((900, 50101, 4), (own.getCurHp(), own.getValueInt32(AttrKeyDefine.ATTR_CLOTH_DISPLAYID), own.getValueInt32(AttrKeyDefine.ATTR_LEVEL)));
        own.init(AttrKeyDefine.ATTR_SELF_TINTS, new[] { new Ternary<int>() });
        var copy = own.CloneProperty();
        Assert.Equal((900, null), (copy.getCurHp(), copy.get(AttrKeyDefine.ATTR_SELF_TINTS)));
    }
}
