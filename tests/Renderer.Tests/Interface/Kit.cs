using System.Numerics;
using Engine;
using FontWeight = Engine.FontWeight;

namespace Renderer.Tests;

/// <summary>Places widgets by the positions of their left and top edges, as is usual in design drawings.</summary>
static class Kit
{
    extension(Node parent)
    {
        public UISprite Sprite(string name, float left, float top, int width = 0, int height = 0)
        {
            var node = new Node(name, parent);
            var sprite = node.Add<UISprite>();
            sprite.SpriteName = name;
            if (width > 0) sprite.SetSize(width, height);
            SetPosition(node, left + sprite.Width / 2f, top + sprite.Height / 2f);
            return sprite;
        }

        /// <summary>Adds a text that is vertically centred at the given height.</summary>
        public UILabel Text(string text, float x, float middle, int size = 24, Engine.Color? color = null,
            FontWeight weight = FontWeight.Text, Pivot pivot = Pivot.Left, float outline = 0, Engine.Color? edge = null)
        {
            var node = new Node(text, parent);
            var label = node.Add<UILabel>();
            label.Pivot = pivot;
            label.Weight = weight;
            label.FontSize = size;
            label.Text = text;
            label.Color = color ?? Engine.Color.Parse("F5EFFF");
            label.Outline = outline;
            if (edge is { } line) label.OutlineColor = line;
            SetPosition(node, x, middle);
            return label;
        }

        public void Button(string sprite, string text, float left, float top, int width, int height, Engine.Color edge, SpriteLook look = SpriteLook.Rest)
        {
            parent.Sprite(sprite, left, top, width, height).Look = look;
            var down = look == SpriteLook.Pressed ? 4 : 0;
            var color = Engine.Color.Parse(look == SpriteLook.Off ? "9A97A6" : "FFFAEE");
            parent.Text(text, left + width / 2f, top + height / 2f - 3 + down, 25, color, FontWeight.Strong, Pivot.Center,
                look == SpriteLook.Off ? 0 : 4.5f, edge);
        }
    }

    static void SetPosition(Node node, float x, float y) =>
        node.LocalPosition = new Vector3(MathF.Round(x - UiView.DesignWidth / 2f), MathF.Round(UiView.DesignHeight / 2f - y), 0);
}
