namespace Client;

public static class ZombieTideDefine
{
    public enum ZombieStage { YELLOW = 1, RED = 2, CLEAN = 3 }
}

/// <summary>The nights on which the town is attacked. None has come yet.</summary>
public sealed partial class ZombieTideManager : BaseManager<ZombieTideManager>
{
    zombie_tide_danger? last;

    /// <summary>How near the next night is; none while nothing threatens.</summary>
    public zombie_tide_danger? Danger { get; set; }
    /// <summary>How bad it will be: a row of zombie_tide_degree_proto.</summary>
    public int Degree { get; set; }
    /// <summary>Who came, and who is still about.</summary>
    public (int All, int Left) Zombies { get; set; }

    public zombie_tide_danger? GetCurDanger() => Danger;

    /// <summary>What the main screen has shown last.</summary>
    public zombie_tide_danger? GetLastDanger() => last;
    public void RecoredLastDanget(zombie_tide_danger? danger) => last = danger;

    /// <summary>How far the danger of a stage has gone, and how far it can go.</summary>
    public (int Value, int Limit) GetDangerProgressShow(zombie_tide_danger danger)
    {
        var degree = zombie_tide_degree_proto.Instance.FindById(Degree);
        return (ZombieTideDefine.ZombieStage)danger.stage switch
        {
            ZombieTideDefine.ZombieStage.RED => (danger.danger_value, degree?.red_limit ?? 0),
            ZombieTideDefine.ZombieStage.YELLOW => (danger.danger_value, degree?.yellow_limit ?? 0),
            _ => (Zombies.All - Zombies.Left, Zombies.All),
        };
    }

    public (int Value, int Limit) GetCurProgressShow() => Danger is null ? (0, 0) : GetDangerProgressShow(Danger);

    /// <summary>The filling of a bar in a stage.</summary>
    public string GetProGrogressColor(int stage) => (ZombieTideDefine.ZombieStage)stage switch
    {
        ZombieTideDefine.ZombieStage.YELLOW => "fill_ember",
        ZombieTideDefine.ZombieStage.RED => "fill_tomato",
        _ => "fill_leaf",
    };

    /// <summary>For scripts to fill: nothing may be built while it is true.</summary>
    public bool GetIsInZombieClean() => false;

    /// <summary>The player is back in the city, where he hears of what comes and how the last attack ended.</summary>
    public void OnBackToMainCity() => ShowResistResult();

    /// <summary>Tells how the last attack ended.</summary>
    public void ShowResistResult() { }
}
