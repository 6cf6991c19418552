using static Client.ZombieDefine;

namespace Client;

/// <summary>
/// Dusk falls on the player's own town when the alarm is given, and it is night while the gloom walks the streets. The
/// clock has no say in it.
/// </summary>
public sealed class TownTimeOfDay : Component
{
    const string Day = "city", Dusk = "cityDusk", Night = "cityNight";
    const float Seconds = 4;

    /// <summary>What the town is seen in while it is not day.</summary>
    readonly Atmosphere air = Atmospheres.Get(Day);
    Atmosphere from = Atmospheres.Get(Day), to = Atmospheres.Get(Day);
    string hour = Day;
    float passed = Seconds;
    bool isNew;

    /// <summary>Whoever comes home finds the hour that it is.</summary>
    protected override void OnEnable() => isNew = true;

    protected override void OnDisable()
    {
        Global.sceneMgr?.popRender(this);
        hour = Day;
        air.Become(from, Atmospheres.Get(Day), 1);
    }

    protected override void OnUpdate()
    {
        if (HourNow() is var now && now != hour) Turn(now);
        isNew = false;
        if (passed >= Seconds) return;
        passed += World.Clock.Delta;
        air.Become(from, to, Ease.Soft.At(Math.Min(1, passed / Seconds)));
        if (passed >= Seconds && hour == Day) SceneManager.Instance.popRender(this);
    }

    void Turn(string now)
    {
        (from, to, hour) = (air with { }, Atmospheres.Get(now), now);
        passed = isNew ? Seconds : 0;
        if (isNew) air.Become(from, to, 1);
        SceneManager.Instance.popRender(this);
        SceneManager.Instance.pushRender(this, air);
    }

    static string HourNow() => !BuildingCityManager.Instance.P_IsInSelfBuildingScene ? Day : (ZombieStage)ZombieManager.Instance.GetZombieStage() switch
    {
        ZombieStage.ALERT or ZombieStage.PREPARE => Dusk,
        ZombieStage.REGIST => Night,
        _ => Day,
    };
}
