namespace Client;

/// <summary>Two countdowns: until today's expedition ends, and until other heroes become the lucky ones, who are stronger on expeditions.</summary>
[Template("Expedition/CountdownRow")]
public sealed partial class ExpeditionTimes : WoxComponent
{
    [Node] UILabel actlefttimestrLb;
    [Node] UILabel actlefttimeLb;
    [Node] UILabel todaylefttimestrLb;
    [Node] UILabel todaylefttimeLb;

    protected override void onCreated()
    {
        (actlefttimestrLb.Text, todaylefttimestrLb.Text) = (Text("EXPEDITION_ACT_LEFT_TIME_STR"), Text("EXPEDITION_TODAY_LEFT_TIME_STR"));
        ShowNow();
        EverySecond(ShowNow);
    }

    void ShowNow() =>
        (actlefttimeLb.Text, todaylefttimeLb.Text) = (ExpeditionManager.Instance.GetActLeftTimeShowStr(), ExpeditionManager.Instance.GetTodayLeftTime());
}
