/*
 * Shows the frame rate on a label that is created in the first frame. Each update counts one
 * frame, and after f_UpdateInterval seconds of real time the text is renewed and the count
 * restarts.
 */
namespace Client;

public sealed class DebugGUIWnd : WoxComponent
{
    public float f_UpdateInterval = 0.5f;

    float f_LastInterval;
    int i_Frames;
    float f_Fps;
    UILabel? label;

    protected override void onFirstFrame()
    {
        f_LastInterval = (float)World.Clock.RealTime;
        label = new Node("fps", Node).Add<UILabel>();
        label.Color = Color.Parse("FF0000");
        label.Pivot = Pivot.TopLeft;
        label.Node.Position = new Vector3(World.Ui.View.ToUi(new Vector2(0, Screen.Height - 200)), 0);
    }

    protected override void OnUpdate()
    {
        i_Frames++;
        var now = (float)World.Clock.RealTime;
        if (now <= f_LastInterval + f_UpdateInterval) return;
        // Divides by the time that really passed, not by the interval: 30 frames in 0.6 seconds
        // give 50.00.
        f_Fps = i_Frames / (now - f_LastInterval);
        i_Frames = 0;
        f_LastInterval = now;
        label!.Text = "FPS:" + f_Fps.ToString("0.00", CultureInfo.InvariantCulture);
    }
}
