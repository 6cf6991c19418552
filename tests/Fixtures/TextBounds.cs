using System.Numerics;
using Engine;

namespace Client.Tests.Windows;

static class TextBounds
{
    extension(UILabel label)
    {
        /// <summary>The rectangle of the characters, which may be smaller or larger than the label.</summary>
        public UiRectangle Ink
        {
            get
            {
                var (area, size) = (label.Area, label.TextSize);
                var fraction = label.Align switch { TextAlign.Left => 0, TextAlign.Center => 0.5f, TextAlign.Right => 1, _ => label.Pivot.Part.X };
                var corner = new Vector2(area.Left + (area.Width - size.X) * fraction, area.Bottom + (area.Height - size.Y) * label.Pivot.Part.Y);
                return new UiRectangle(corner.X, corner.Y, corner.X + size.X, corner.Y + size.Y).Transform(label.Node.Matrix);
            }
        }

        /// <summary>Whether the text is in the visible part of every list that contains it.</summary>
        public bool IsScrolledIntoView
        {
            get
            {
                var middle = label.Ink.Center;
                return label.Node.Lists.All(list => list.ClipArea.Transform(list.Node.Matrix).Contains(middle));
            }
        }
    }

    extension(Node node)
    {
        /// <summary>The lists that contain the node. Scrolling them can bring the node into view.</summary>
        public IEnumerable<UIPanel> Lists
        {
            get
            {
                for (var each = node; each is not null; each = each.Parent)
                    if (each.Get<UIPanel>() is { IsClipping: true } list) yield return list;
            }
        }
    }
}
