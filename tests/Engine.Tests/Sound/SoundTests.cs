namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    readonly World world = new();
    readonly Mixer mixer = new();

    public void Dispose() => world.Dispose();

    static SoundClip Tone(float seconds, short level = 8000) =>
        new("tone", seconds, 1, () => [.. Enumerable.Repeat(level, (int)(seconds * SoundClip.Rate))]);

    SoundSource Play(SoundClip clip, bool loop = false, int priority = 128)
    {
        _ = clip.Samples;
        var source = new Node("sound", world: world).Add(new SoundSource { Clip = clip, Loop = loop, Priority = priority });
        source.Play();
        return source;
    }

    /// <summary>One frame, and what is heard in it: the mean strength.</summary>
    float Hear()
    {
        world.Step();
        mixer.Update(world);
        var buffer = new float[SoundClip.Rate / Clock.FramesPerSecond * 2];
        mixer.Read(buffer);
        return buffer.Average(MathF.Abs);
    }

    [Fact]
    public void A_source_ends_with_its_clip_heard_or_not()
    {
        var source = Play(Tone(0.5f));
        source.Pitch = 2;
        world.Run(7);
        Assert.True(source.IsPlaying);
        world.Run(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void A_pause_holds_the_place_and_a_loop_goes_on()
    {
        var source = Play(Tone(0.5f), loop: true);
        world.Run(20);
        Assert.Equal(20 / 30.0 - 0.5, source.Time, 3);
        source.Pause();
        world.Run(20);
        source.UnPause();
        Assert.True(source.IsPlaying);
        Assert.Equal(20 / 30.0 - 0.5, source.Time, 3);
    }

    [Fact]
    public void What_plays_is_heard_at_its_volume_and_stops_when_stopped()
    {
        var source = Play(Tone(1), loop: true);
        source.Volume = 0.5f;
        Hear();
        Assert.Equal(0.5f * 8000 / short.MaxValue, Hear(), 3);
        source.Stop();
        Hear();
        Assert.Equal(0, Hear());

        source.Play();
        Hear();
        Assert.True(Hear() > 0.1f);
    }

    [Fact]
    public void Among_too_many_sounds_the_important_ones_are_heard()
    {
        for (var i = 0; i < 40; i++) Play(Tone(5, 100));
        Hear();
        Play(Tone(5, 8000), priority: 0);
        Hear();
        Assert.True(Hear() > 0.2f);
    }

    [Fact]
    public void Every_recipe_makes_a_sound_of_its_length()
    {
        var names = Carried.Read("content/sound/sounds.txt", f => f.Lines.SelectMany(l => l.Name.Split(',')).ToArray());
        foreach (var name in names.Append("Sound/RoleSound/hero/hello.mp3"))
        {
            var clip = SoundBook.Get(name);
            Assert.InRange(clip.Length, 0.02f, 8);
            Assert.Equal(clip.Length, clip.Samples.Length / (float)SoundClip.Rate, 2);
            Assert.True(clip.Samples.Max(s => Math.Abs((int)s)) > 3000, $"{name} is silent");
        }
    }

    [Fact]
    public void Songs_have_no_faults_and_last_as_long_as_their_bars()
    {
        var faults = new Faults();
        foreach (var path in Carried.Below("content/sound/").Where(p => p.EndsWith(".song", StringComparison.Ordinal)))
        {
            var instruments = Carried.Read("content/sound/instruments.txt", f => f.Lines.ToDictionary(l => l.Name, Instrument.Read));
            var song = new Song(NodeFile.Parse(Carried.Text(path), path, faults), instruments);
            Assert.InRange(song.Length, 40, 150);
            Assert.All(song.Notes, n => Assert.InRange(n.Start, 0, song.Length));
        }
        Assert.Empty(faults.All);
    }

    [Theory]
    [InlineData("A4", 440)]
    [InlineData("A+4", 466.164f)]
    [InlineData("Cb5", 493.883f)]
    [InlineData("880", 880)]
    [InlineData("H4", 0)]
    [InlineData("A", 0)]
    public void Pitches_are_read(string text, float hertz) =>
        Assert.Equal(hertz, Pitch.TryRead(text, out var found) ? found : 0, 2);
}
