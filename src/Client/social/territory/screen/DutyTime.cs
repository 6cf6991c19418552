namespace Client;

/// <summary>Shows the progress and the remaining time of a guard duty.</summary>
static class DutyTime
{
    public static void Show(UIProgressBar bar, UILabel label, int left, int total)
    {
        bar.Value = total > 0 ? (total - left) / (float)total : 1;
        label.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
    }
}
