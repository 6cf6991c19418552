namespace Client;

static class GuardTimeBar
{
    public static void Show(UIProgressBar bar, UILabel label, int left, int total)
    {
        bar.Value = total > 0 ? (total - left) / (float)total : 1;
        label.Text = ServerDataTimeManager.Instance.getHaveDayInfoTime(left);
    }
}
