namespace StandIn;

/// <summary>
/// Starts a lesson, such as "lesson 30", and sets all other lessons to completed. With "newcomer", as in "lesson 3 newcomer", the other lessons stay
/// incomplete.
/// </summary>
public sealed class SampleLesson : IWindowSetup
{
    const int StepIdsPerLesson = 100;

    public bool CanOpen(string window) => window == "lesson";

    public void Open(StandInHost host, string window, string arguments)
    {
        var lesson = int.Parse(arguments.Split(' ')[0], CultureInfo.InvariantCulture);
        var first = lesson * StepIdsPerLesson + 1;
        var condition = guide_show_config.Instance.FindById(first)?.condition ?? "";
        // Sets the other lessons to completed. Leaves out those that must be incomplete, since this lesson would not start otherwise.
        var others = guide_show_config.Instance._table.Select(static step => step.lesson).Where(other => other != 0 && other != lesson && !condition.Contains($"25({other},0)"));
        GuideManager.Instance.stopGuide();
        GuideManager.Instance.recv_role_guide_init_s2c(new role_guide_init_s2c([.. others]));
        if (!GuideManager.Instance.getGuideCondition(first))
            Console.Error.WriteLine($"Lesson {lesson} cannot start, since this player does not meet its condition: {condition}");
        GuideManager.Instance.execuitGuide(first);
    }

    public bool Advance(string window, string arguments) => GuideManager.Instance.getIsGuiding();
}
