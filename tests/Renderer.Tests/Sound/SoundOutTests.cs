using Engine;

namespace Renderer.Tests;

public sealed class SoundOutTests
{
    /// <summary>Machines that build have no loudspeakers; opening, playing and closing must pass all the same.</summary>
    [Fact]
    public void Sound_opens_and_closes_with_or_without_a_device()
    {
        for (var round = 0; round < 2; round++)
        {
            using var world = new World();
            using var sound = new SoundOut(world);
            var source = new Node("sound", world: world).Add(new SoundSource { Clip = SoundBook.Get("click.mp3") });
            source.Play();
            world.Run(30);
            Assert.False(source.IsPlaying);
        }
    }
}
