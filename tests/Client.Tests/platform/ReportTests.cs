/*
 * Checks what the game reports to publishers' SDKs and which reminders it hands to the device.
 * RecordCalls replaces a Java method and returns a list that grows by one text per call, with the
 * arguments separated by spaces. The tests then call the reporting classes directly, or feed
 * server messages to the managers, and compare the lists. Recording has to begin before the
 * action, but after CreateEdition, so that calls made during creation are not counted.
 */
using Engine;

namespace Client.Tests.Platform;

public sealed class ReportTests : EditionFixture
{
    [Fact]
    public void Marl_receives_some_events_under_different_names()
    {
        var edition = CreateEdition("Marl");
        var (events, charges) = (RecordCalls(Marl + "appsflyers_track_event"), RecordCalls(Marl + "appsflyers_track_charge"));
        // Stage 2005 becomes part of the name as "2_5", and stage 2004 is not reported. Of the
        // seven calls up to the second level-up, five arrive. A space at the end of a text stands
        // before an empty argument.
        MarlSDK.track_event("af_level_achieved_stage", "2005");
        MarlSDK.track_event("af_level_achieved_stage", "2004");
        MarlSDK.track_event("af_purchase_package", "1022");
        MarlSDK.track_event("af_purchase_package", "1030");
        MarlSDK.track_buildevent(103, 4);
        edition.levelup(1, 2);
        edition.levelup(2, 3);
        Assert.Equal(["af_level_achieved_stage_2_5 ", "af_purchase_newcomer_seichou 1022", "af_purchase_package 1030",
            "af_level_achieved_hospital_4 ", "af_tutorial_completion "], events);
        // Charge 1002 gets a name with the whole number 480, while the amount stays 480.9. Charge
        // 1001 is named after its product instead.
        MarlSDK.track_charge(1002, 480.9);
        MarlSDK.track_charge(1001, 610);
        Assert.Equal(["af_purchase_480 480.9", "af_purchase_monthlypass 610"], charges);
    }

    [Fact]
    public void Brindle_receives_stage_charge_and_level_events()
    {
        var edition = CreateEdition("Brindle");
        var (adjust, tapjoy, medals, charges) = (RecordCalls(Brindle + "adjust_track_event"), RecordCalls(Brindle + "tapjoy_track_event"),
            RecordCalls(Brindle + "doGoogleAcheive"), RecordCalls(Brindle + "adjust_track_charge"));
        // The stage number is split at the thousands: 2005 gives "stage25" and 1010 gives
        // "stage110". Stage 2005 is passed as started and as finished, but Tapjoy hears of it
        // once.
        foreach (var (stage, isStart) in new[] { (2005, true), (4001, true), (2005, false), (6001, false), (999, false), (1010, false) }) BrindleSDK.track_stage(stage, isStart);
        // Comparing the count with the distinct count shows that the two events differ, without
        // repeating their names here.
        Assert.Equal((2, 2), (adjust.Count, adjust.Distinct().Count()));
        Assert.Equal(["stage25", "stage110"], tapjoy);
        BrindleSDK.track_charge(105, 5500);
        BrindleSDK.track_charge(5, 5500);
        BrindleSDK.track_charge(9, 1);
        // Three charges lead to two reports, and both have the same text.
        Assert.Equal((2, 1), (charges.Count, charges.Distinct().Count()));
        edition.levelup(2, 3);
        Assert.Single(medals);
        // A jump over several levels, from 4 to 12, and the step to 31 add one medal each, and no
        // medal is repeated.
        edition.levelup(4, 12);
        edition.levelup(30, 31);
        Assert.Equal((3, 3), (medals.Count, medals.Distinct().Count()));
    }

    [Fact]
    public void Publishers_are_told_who_enters_the_game()
    {
        CreateEdition("Orrin");
        var (players, events) = (RecordCalls(Orrin + "setUserInfo"), RecordCalls(Orrin + "customEvent"));
        // The first value tells whether the role is new: 1 is reported as True and also sends
        // "createrole", 0 does neither.
        WorldManager.Instance.recv_init_role_finish_s2c(new init_role_finish_s2c(1, 0, 0));
        WorldManager.Instance.recv_init_role_finish_s2c(new init_role_finish_s2c(0, 0, 0));
        Assert.Equal(["0 s1  True", "0 s1  False"], players);
        Assert.Equal(["createrole "], events);
    }

    [Fact]
    public void Other_editions_send_no_reports()
    {
        CreateEdition("Test");
        // Select is lazy, so ToArray is needed to start the recorders before the first report.
        var calls = new[] { Marl + "appsflyers_track_event", Brindle + "adjust_track_event", Brindle + "tapjoy_show_placement", Luvia + "customEvent" }.Select(RecordCalls).ToArray();
        MarlSDK.track_event("af_character_call", "");
        BrindleSDK.track_stage(2005, true);
        BrindleSDK.show_placement("hero");
        LuviaSDKLog.LogOnce("SdkInitComplete");
        Assert.All(calls, Assert.Empty);
        // The edition must not store the mark of LogOnce either.
        Assert.False(Preferences.Has("luviasdk_log_SdkInitComplete"));
    }

    [Fact]
    public void Reminders_follow_the_players_settings()
    {
        CreateEdition("Test");
        var notes = NotificationManager.Instance;
        // A recorded reminder consists of type, text, time and repetition, as in "9 daily -1 1".
        var (added, cleared) = (RecordCalls("add_notify"), RecordCalls("reset_notify"));
        // These reminders are managers, which register themselves when they are created.
        _ = new Reminder(Reminders.Recruiting);
        _ = new Reminder(Reminders.Treatment);
        // During login, a pause must leave the device's reminders alone.
        Global.gameState = GameState.LOGIN;
        notes.ApplicationPauseHook(true);
        Assert.Empty(cleared);
        Global.gameState = GameState.GAMING;
        notes.ApplicationPauseHook(true);
        // The value 2 switches this kind off, so the second pause adds only the recruiting
        // reminder.
        SettingManager.Instance.setNotifType(SettingDefine.NotifKey.TREAT, 2);
        notes.ApplicationPauseHook(true);
        notes.ApplicationPauseHook(false);
        // Only checks the reminders of this test, which end with "0 0". Leaves out those of the game's own managers.
        Assert.Equal(["1 Treatment 0 0", "1 Recruiting 0 0", "1 Recruiting 0 0"], added.Where(static note => note.EndsWith(" 0 0", StringComparison.Ordinal)));
        // The two pauses and the return to the game each clear the old reminders, but only the
        // pauses add new ones.
        Assert.Equal(3, cleared.Count);
        var before = added.Count;
        // A single reminder whose time has passed is dropped, while a daily one is kept because it
        // comes round again.
        notes.AddNotification(NotifyType.E_Recruit, NotifyRepeatType.E_Once, "late", -1);
        notes.AddNotification(NotifyType.E_Recruit, NotifyRepeatType.E_EveryDay, "daily", -1);
        Assert.Equal("9 daily -1 1", added[^1]);
        Assert.Equal(before + 1, added.Count);
    }

    [Fact]
    public void Treatment_reminder_comes_when_the_treatment_ends()
    {
        const int seconds = 100;
        CreateEdition("Test");
        TreatManager.Instance.recv_cure_init_s2c(new cure_init_s2c([new cure_room(1, 1, 5, seconds)], 0));
        RunSeconds(2);
        var added = RecordCalls("add_notify");
        TreatManager.Instance.updateNotifycation();
        // The time is the second field from the end. It must be less than 100, since two seconds
        // have passed: handing on the end time unchanged would fail.
        Assert.InRange(int.Parse(Assert.Single(added).Split(' ')[^2]), 1, seconds - 1);
    }

    [Theory]
    [InlineData(6, 0)]
    [InlineData(7, 1)]
    public void Meal_reminders_need_the_unlocked_function(short level, int reminders)
    {
        CreateEdition("Test");
        // Opens the function at level 7, so the two cases lie directly on either side of the
        // limit.
        LoadTable(new funcopen_proto(), Samples.TableText([new funcopen_protoItem { id = $"{FunctionOpenDefine.FUNC_GAINPHYSICAL}", open_type = 1, open_condition = [7] }]));
        MainCharManager.Instance.initBaseData(new o(1, [kvobject.Of(AttrKeyDefine.ATTR_LEVEL, level)]));
        var added = RecordCalls("add_notify");
        BuyResonManager.Instance.updateNotifycation();
        Assert.Equal(reminders, added.Count);
    }

    /// <summary>
    /// Both kinds use the same notification type, so only the text tells them apart. Time 0 and no
    /// repetition produce the ending "0 0" that the test filters by.
    /// </summary>
    sealed class Reminder(Reminders kind) : IBaseManager, IReminder
    {
        public Reminders Kind => kind;
        public void updateNotifycation() => NotificationManager.Instance.AddNotification(NotifyType.E_CureFinish, NotifyRepeatType.E_Once, $"{kind}", 0);
    }
}
