using System.Numerics;

namespace Client.Tests.Widgets;

public class GeometryTests
{
    static readonly Vector2[] square = [new(-1, -1), new(1, -1), new(1, 1), new(-1, 1)];

    static Vector3 Point(float x, float y) => new(x, y, 9);

    [Theory]
    [InlineData(0, 0, 2, 2, 0, 2, 2, 0, true)]
    [InlineData(0, 0, 1, 1, 1, 1, 2, 0, true)]
    [InlineData(0, 0, 1, 0, 2, 0, 3, 0, false)]
    [InlineData(0, 0, 2, 0, 1, 0, 3, 0, true)]
    [InlineData(0, 0, 1, 1, 2, 0, 0, 3, false)]
    public void Segment_intersections_are_detected(float ax, float ay, float bx, float by, float cx, float cy, float dx, float dy, bool expected) =>
        Assert.Equal(expected, MathToolsUtil.intersect(Point(ax, ay), Point(bx, by), Point(cx, cy), Point(dx, dy)));

    [Fact]
    public void Exit_point_of_a_rectangle_is_found()
    {
        Assert.True(MathToolsUtil.interRect(Point(0.5f, 0.5f), Point(1.5f, 0.5f), Point(0, 1), Point(0, 0), Point(1, 1), Point(1, 0), out var crossing));
        Assert.Equal(new Vector3(1, 0.5f, 0), crossing);
        Assert.False(MathToolsUtil.interRect(Point(0.2f, 0.5f), Point(0.8f, 0.5f), Point(0, 1), Point(0, 0), Point(1, 1), Point(1, 0), out _));
    }

    [Theory]
    [InlineData(2, 0, false, 1, 0)]
    [InlineData(0.5f, 0.5f, true, 0, 0)]
    [InlineData(1, 0, false, 1, 0)]
    [InlineData(0, -4, false, 0, -1)]
    public void Points_inside_polygons_are_detected(float x, float y, bool inside, float crossX, float crossY)
    {
        Assert.Equal(inside, MathToolsUtil.IsPointInConvexPolygon(new Vector2(x, y), square, out var crossing));
        Assert.Equal(new Vector2(crossX, crossY), crossing);
        if (x != 1) Assert.Equal(inside, MathToolsUtil.IsPointInPolygon(new Vector2(x, y), square));
    }

    [Theory]
    [InlineData(1, 0, false)]
    [InlineData(0.5f, 0.5f, true)]
    [InlineData(0, 0, true)]
    [InlineData(0, -1.5f, false)]
    public void Rectangle_collisions_are_detected(float x, float y, bool expected) =>
        Assert.Equal(expected, MathToolsUtil.IsCollsionWithRect(0, 0, 1, 1, x, y, 1, 1));
}
