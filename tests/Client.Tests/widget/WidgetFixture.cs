using System.Numerics;
using Engine;

namespace Client.Tests.Widgets;

public abstract class WidgetFixture : GameFixture, IBaseSoundManager
{
    protected List<string> Events { get; } = [];
    protected Hand Hand { get; }

    protected WidgetFixture()
    {
        Hand = new Hand(World);
        GameInterface.p_soundmgr = this;
    }

    void IBaseSoundManager.playUIEffectSound(string soundFile, bool isloop, Action? endcall) => Events.Add(soundFile);

    /// <summary>Creates a node with a sprite. Nodes with different values of <paramref name="column"/> do not overlap.</summary>
    protected static Node AddSprite(int column = 0, string name = "plate", Node? parent = null)
    {
        var node = new Node(name, parent) { LocalPosition = new Vector3(column * 120 - 400, 0, 0) };
        node.Add<UISprite>().SetSize(100, 60);
        return node;
    }

    protected void Hold(Node node, int frames)
    {
        Hand.Press(Hand.Middle(node));
        World.Run(frames - 1);
    }

    protected void Release(Node node) => Hand.Release(Hand.Middle(node));
}
