namespace StandIn;

// Lets guild members speed up the production of robots.
public sealed partial class RobotWorks : IGuildHelpTarget
{
    public byte HelpType => 4;

    void AskForHelp(Role role, robot_make_ask_help_c2s ask)
    {
        var maker = Running(role, ask.index);
        Refusal.If(maker.HelpTag != 0, Refusal.Failed);
        role.GuildFor().Ask(role.Id, HelpType, ask.index, maker.EndTime, maker.HelpCount);
        maker.HelpTag = 1;
        role.Send(new robot_update_maker_help_tag_s2c(ask.index, 1));
        role.Send(new robot_make_ask_help_s2c(ask.index));
    }

    public bool Help(Role role, long subject, int times)
    {
        if (WorkshopOf(role).Makers.ElementAtOrDefault((int)subject - 1) is not { Status: (byte)MakerType.Work, HelpTag: not 0 } maker) return false;
        maker.HelpCount = (byte)times;
        maker.EndTime -= Guild.TimeSavedBy(BuildRules.ProductionSeconds(maker.Alpha + maker.Beta + maker.Gamma, speed: 0));
        if (IsDone(maker)) Finish(role, maker);
        else SendMaker(role, maker);
        return maker.Status == (byte)MakerType.Work;
    }

    public void ResetHelp(Role role, long subject)
    {
        if (WorkshopOf(role).Makers.ElementAtOrDefault((int)subject - 1) is not { } maker) return;
        maker.HelpTag = 0;
        SendMaker(role, maker);
    }
}
