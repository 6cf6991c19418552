using System.Globalization;
using Client;

namespace StandIn;

/// <summary>"lesson 30" gives a lesson to a player who has had all others.</summary>
public sealed class SampleLesson : ITrial
{
    const int StepsOfLesson = 100;

    public bool Leads(string window) => window == "lesson";

    public void Open(StandInHost host, string window, string arguments)
    {
        var lesson = int.Parse(arguments, CultureInfo.InvariantCulture);
        var others = guide_show_config.Instance._table.Select(static step => step.Number).Where(step => step / StepsOfLesson != lesson);
        GuideManager.Instance.recv_role_guide_init_s2c(new role_guide_init_s2c([.. others]));
        GuideManager.Instance.execuitGuide(lesson * StepsOfLesson + 1);
    }

    public bool IsThere(string window, string arguments) => GuideManager.Instance.getIsGuiding();
}
