using System.Numerics;

namespace Engine.Tests;

public class AnglesTests
{
    [Theory]
    [InlineData(0, 90, 0, 1, 0, 0)]
    [InlineData(90, 0, 0, 0, -1, 0)]
    [InlineData(0, 180, 0, 0, 0, -1)]
    [InlineData(45, 90, 30, 0.7071f, -0.7071f, 0)]
    public void Angles_turn_the_forward_axis(float x, float y, float z, float fx, float fy, float fz)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(new(x, y, z)));
        Assert.True(Vector3.Distance(new(fx, fy, fz), forward) < 1e-3f, $"{forward}");
    }

    [Fact]
    public void Angles_survive_the_conversion_to_a_rotation()
    {
        foreach (var angles in new Vector3[] { new(10, 20, 30), new(300, 200, 100), new(0, 359, 0), new(80, 270, 5), new(90, 40, 0) })
        {
            var there = Angles.ToRotation(angles);
            var again = Angles.ToRotation(Angles.FromRotation(there));
            Assert.True(MathF.Abs(Quaternion.Dot(there, again)) > 0.99999f, $"{angles}");
        }
    }
}
