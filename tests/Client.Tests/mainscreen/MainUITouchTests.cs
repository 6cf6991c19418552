/*
 * Checks which node a touch on the main area reports. Figures are lined up in front of the camera,
 * and a subclass records the calls of onClickCollider instead of acting on them.
 */
using System.Numerics;
using Client.Tests.Places;
using Engine;

namespace Client.Tests.MainScreen;

public sealed class MainUITouchTests : PlaceFixture
{
    sealed class Area : MainUITouch
    {
        public List<(bool IsScreen, string What)> Taps { get; } = [];

        public override void onClickCollider(bool isUIClick, Node go) => Taps.Add((isUIClick, go.Name));
    }

    [Theory]
    [InlineData(39, true)]
    [InlineData(41, false)]
    public void Click_selects_the_first_figure_that_does_not_move_by_itself(float dragDistance, bool isTap)
    {
        World.Ui.View.SetPixels(1334, 750);
        Go(Arena);
        var node = new Node("area");
        node.Add<UIWidget>().SetSize(1334, 750);
        var area = node.Add<Area>();
        var eye = Cameras.GetWorldCamera()!.Node;
        // The tree is nearest but on another layer, and the part has its own Animator, so both are
        // passed over for the hero.
        foreach (var (name, distance, layer) in new[] { ("tree", 3, Layer.Default), ("part", 4, Layer.Character), ("hero", 6, Layer.Character) })
        {
            var figure = new Node(name) { Layer = layer, Position = eye.Position + eye.Forward * distance };
            figure.Add(new BoxCollider());
            if (name == "part") figure.Add<Animator>();
        }
        World.Run(2);
        var hand = new Hand(World);
        // A movement of 39 still counts as a tap on the figures, 41 does not. The later click
        // misses them and reports the area.
        hand.Drag(default, new(dragDistance, 0));
        hand.Click(new Vector2(500, 300));
        Assert.Equal(isTap ? [(false, "hero"), (true, "area")] : [(true, "area")], area.Taps);
    }
}
