using Engine;
using static Shared.ZombieDefine;

namespace Client.Tests.City;

public sealed class TownLightTests : CityFixture
{
    const int TransitionFrames = 150;

    Atmosphere Light => World.Service<RenderScene>().DefaultAtmosphere;

    [Fact]
    public void Town_gets_dark_with_the_alarm_and_bright_when_the_streets_are_clear()
    {
        SceneManager.Instance.pushRender("map", Atmospheres.Get("city"));
        BuildingCityManager.Instance.ShowBuildings(true, null, null);
        var hour = new Node("town").Add<TownTimeOfDay>();
        World.Run(TransitionFrames);
        Assert.Equal(Atmospheres.Get("city"), Light);

        SetStage(ZombieStage.ALERT);
        World.Run(30);
        var halfway = Light.KeyAngles;
        Assert.NotEqual(Atmospheres.Get("city").KeyAngles, halfway);
        World.Run(TransitionFrames);
        Assert.NotEqual(halfway, Light.KeyAngles);
        Assert.Equal(Atmospheres.Get("cityDusk"), Light);
        SetStage(ZombieStage.REGIST);
        World.Run(TransitionFrames);
        Assert.Equal(Atmospheres.Get("cityNight"), Light);

        // The night light ends when the player leaves the town, and returns when the player comes back.
        hour.Node.Active = false;
        Assert.Equal(Atmospheres.Get("city"), Light);
        hour.Node.Active = true;
        World.Run(2);
        Assert.Equal(Atmospheres.Get("cityNight"), Light);

        SetStage(ZombieStage.NULL);
        World.Run(TransitionFrames);
        Assert.Equal(Atmospheres.Get("city"), Light);
    }

    static void SetStage(ZombieStage stage) => ZombieManager.Instance.recv_zombie_update_stage_s2c(new zombie_update_stage_s2c((byte)stage));
}
