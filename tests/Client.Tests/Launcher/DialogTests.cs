/*
 * Checks the top dialog by pressing its buttons, and draws a message box, a notice and the waiting
 * mask. The first test drives DialogManager, which shows one top dialog at a time, and collects in
 * a list what the handlers report. The two picture tests build their nodes straight from templates
 * over the login background and leave the frames and the file to PictureTest.Draw.
 */
using Engine;
using Pictures;

namespace Client.Tests.Launcher;

public class DialogTests : GameFixture
{
    [Assets.Opens(DialogManager.TOP_DIALOG)]
    static object?[] Question() => [new DialogArgs { info = "Leave now?" }];

    [Fact]
    public void The_top_dialog_is_shown_once_and_runs_what_is_pressed()
    {
        // It can be answered while something is waited for.
        LoadingManager.Instance.createLoadingLayer(GameTemplates.Shared.Find("UI/Loading/LoadingWnd"));
        LoadingManager.Instance.ShowLoading(LoadingType.CONNECT_SERVER);
        var pressed = new List<string>();
        var args = new DialogArgs
        {
            info = "Leave?", btnLeftstr = "Yes", btnRightstr = "No",
            btnLeftFunc = _ => pressed.Add("left"), btnRightFunc = _ => pressed.Add("right"), closeFunc = _ => pressed.Add("close"),
        };
        // The same args serve all three rounds, so each round also shows that a dialog can open
        // after the last one was answered.
        foreach (var (node, heard) in new[] { ("Bottom/BtnOK", "left"), ("Bottom/BtnCancel", "right"), ("closeBtn", "close") })
        {
            Assert.True(DialogManager.Instance.ShowTopDialog(args));
            // A second request is refused while one dialog stands, and the text below proves that
            // the first was not overwritten.
            Assert.False(DialogManager.Instance.ShowTopDialog(new DialogArgs { info = "Another" }));
            var box = DialogManager.Instance.TopDialog!;
            Assert.Equal("Leave?", box.Args.info);
            new Hand(World).Click(box.Node.Child("actionnode/shownode/" + node));
            // A press that ran nothing would leave the previous round's word here, or an empty
            // list in the first round, and either fails.
            Assert.Equal(heard, pressed[^1]);
            // The box is checked one frame after the press, and the next round needs it gone to
            // get true from ShowTopDialog.
            World.Step();
            Assert.True(box.IsDestroyed);
        }
        // Three in all means that an answer by button does not run closeFunc as well.
        Assert.Equal(3, pressed.Count);
        Assert.Equal([], Errors);
    }

    [Fact]
    public void Dialogs_and_notices_draw() => PictureTest.Draw("top-dialog", _ =>
    {
        GameTemplates.Shared.Create("UI/Login/LoginBg");
        var box = GameTemplates.Shared.Create("UI/MessageBox/MessageBox").Add<MessageBox>();
        box.setData([new DialogArgs { info = "The server list cannot be reached. Is this device online?", btnLeftstr = "Leave", btnRightstr = "Try again", btnLeftIconstr = "bead_petrol", btnRightIconstr = "bead_ember" }]);
        GameTemplates.Shared.Create("UI/FlyTip/SysgoNewTips").Add<FlyWordLabel>().setString("Sir Aldous now guards the east gate");
    }, frames: 12);

    [Fact]
    public void The_player_sees_what_takes_long() => PictureTest.Draw("waiting", _ =>
    {
        GameTemplates.Shared.Create("UI/Login/LoginBg");
        var mask = GameTemplates.Shared.Create("UI/Loading/LoadingWnd").Add<LoadingWnd>();
        mask.Show(isBlocking: true, isLong: false);
        Assert.False(mask.IsTurning);
        // The same mask is shown again, now for a long wait, so this call has to start the turning
        // that the first one left off.
        mask.Show(isBlocking: true, isLong: true);
        Assert.True(mask.IsTurning);
    }, frames: 6);
}
