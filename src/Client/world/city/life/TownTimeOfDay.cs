using static Shared.ZombieDefine;

namespace Client;

/// <summary>
/// Changes the light in the player's own town. It is dusk before an attack of zombies, and night during the attack. The real time of day has no
/// influence.
/// </summary>
public sealed class TownTimeOfDay : Component
{
    const string Day = "city", Dusk = "cityDusk", Night = "cityNight";
    const float Seconds = 4;

    /// <summary>The atmosphere that replaces the scene's own atmosphere at dusk, at night and during the transitions.</summary>
    readonly Atmosphere atmosphere = Atmospheres.Get(Day);
    Atmosphere from = Atmospheres.Get(Day), to = Atmospheres.Get(Day);
    string hour = Day;
    float elapsed = Seconds;
    bool isNew;

    /// <summary>Skips the transition of the light when the player enters the town.</summary>
    protected override void OnEnable() => isNew = true;

    protected override void OnDisable()
    {
        Global.sceneMgr?.popRender(this);
        hour = Day;
        atmosphere.Become(from, Atmospheres.Get(Day), 1);
    }

    protected override void OnUpdate()
    {
        if (CurrentAtmosphere() is var now && now != hour) StartTransition(now);
        isNew = false;
        if (elapsed >= Seconds) return;
        elapsed += World.Clock.Delta;
        atmosphere.Become(from, to, Ease.Soft.At(Math.Min(1, elapsed / Seconds)));
        if (elapsed >= Seconds && hour == Day) SceneManager.Instance.popRender(this);
    }

    void StartTransition(string now)
    {
        from = atmosphere with { };
        to = Atmospheres.Get(now);
        hour = now;
        elapsed = isNew ? Seconds : 0;
        if (isNew) atmosphere.Become(from, to, 1);
        SceneManager.Instance.popRender(this);
        SceneManager.Instance.pushRender(this, atmosphere);
    }

    static string CurrentAtmosphere() => !BuildingCityManager.Instance.P_IsInSelfBuildingScene ? Day : (ZombieStage)ZombieManager.Instance.GetZombieStage() switch
    {
        ZombieStage.ALERT or ZombieStage.PREPARE => Dusk,
        ZombieStage.REGIST => Night,
        _ => Day,
    };
}
