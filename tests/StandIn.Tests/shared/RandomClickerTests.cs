using System.Numerics;
using Client;
using Engine;

namespace StandIn.Tests;

public sealed class RandomClickerTests : HeroWindowFixture
{
    /// <summary>
    /// A marker in the town can be outside the screen. The layer that blocks clicks while a response is pending does not cover it there, so each
    /// click would send another request.
    /// </summary>
    [Fact]
    public void Random_clicks_stay_on_the_screen()
    {
        var touches = 0;
        var sign = new Node("sign", UIManager.Instance.wndLayer) { LocalPosition = new Vector3(1700, 0, 0) };
        (sign.Add<UIWidget>().Width, sign.Get<UIWidget>()!.Height) = (80, 80);
        sign.OnClick(() => touches++);
        LoadingManager.Instance.ShowLoading(LoadingDefine.LoadingType.CONNECT_SERVER);
        using var hand = new RandomClicker(new Random(2));
        for (var i = 0; i < 30; i++) hand.Touch(World, "");
        Assert.Equal(sign, World.Ui.Touch.Pick(Hand.Middle(sign)));
        Assert.Equal(0, touches);
    }
}
