/*
 * Tests sound from the playing source down to the mixed samples, and the parsers and generators
 * that make clips. Playback tests start a source with Play and advance the world; those that
 * listen then update the mixer and read a buffer from it, in this order. Constant tones make the
 * expected amplitude a simple fraction of short.MaxValue. The remaining tests render recipes and
 * songs or parse notes and wave files, without the mixer.
 */
namespace Engine.Tests;

public sealed class SoundTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new instance of the class for each test case, so no sounds carry over from
    /// one test to another.
    /// </summary>
    readonly World world = new();
    readonly Mixer mixer = new();

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Every sample has the same level, so the mean amplitude at full volume is level /
    /// short.MaxValue, or about 0.244 for 8000.
    /// </summary>
    static SoundClip Tone(float seconds, short level = 8000) =>
        new("tone", seconds, 1, () => [.. Enumerable.Repeat(level, (int)(seconds * SoundClip.SampleRate))]);

    SoundSource Play(SoundClip clip, bool loop = false, int priority = 128)
    {
        // Reading Samples makes them now, so that the clip is ready before the source starts.
        _ = clip.Samples;
        var source = new Node("sound", world: world).Add(new SoundSource { Clip = clip, Loop = loop, Priority = priority });
        source.Play();
        return source;
    }

    /// <summary>Runs one frame, and returns the mean amplitude of its sound.</summary>
    float MeasureVolume()
    {
        // The world must step first, so that the mixer sees the sources as they are after this
        // frame. The buffer holds one frame of sound, times two for the interleaved stereo
        // channels.
        world.Step();
        mixer.Update(world);
        var buffer = new float[SoundClip.SampleRate / Clock.FramesPerSecond * 2];
        mixer.Read(buffer);
        return buffer.Average(MathF.Abs);
    }

    [Fact]
    public void Sound_ends_with_its_clip_with_or_without_a_device()
    {
        var source = Play(Tone(0.5f));
        source.Pitch = 2;
        // At double pitch the clip takes 0.25 seconds, or 7.5 frames, so it still plays after
        // seven frames and has ended after eight. The mixer is not involved, so the world alone
        // must end the sound.
        world.Run(7);
        Assert.True(source.IsPlaying);
        world.Run(1);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Paused_loop_resumes_at_the_same_position()
    {
        var source = Play(Tone(0.5f), loop: true);
        world.Run(20);
        // 20 frames are 0.667 seconds. The loop has wrapped once at 0.5, which leaves 0.167.
        Assert.Equal(20 / 30.0 - 0.5, source.Time, 3);
        source.Pause();
        world.Run(20);
        source.UnPause();
        Assert.True(source.IsPlaying);
        Assert.Equal(20 / 30.0 - 0.5, source.Time, 3);
    }

    [Fact]
    public void Sound_started_by_a_click_plays_from_its_first_sample()
    {
        var source = Play(Tone(1));
        world.Input += source.Play;
        world.Step();
        // The handler restarts the sound during the step, and that same step must not advance it,
        // or the start would be skipped.
        Assert.Equal(0, source.Time);
    }

    [Fact]
    public void Sound_plays_at_its_volume_until_it_is_stopped()
    {
        var source = Play(Tone(1), loop: true);
        source.Volume = 0.5f;
        // The first frame after each change is not checked, which leaves the mixer a frame to move
        // to the new volume.
        MeasureVolume();
        Assert.Equal(0.5f * 8000 / short.MaxValue, MeasureVolume(), 3);
        source.Stop();
        MeasureVolume();
        Assert.Equal(0, MeasureVolume());

        source.Play();
        MeasureVolume();
        Assert.True(MeasureVolume() > 0.1f);
    }

    [Fact]
    public void Important_sound_is_heard_among_many_others()
    {
        // Even added up, 40 tones of level 100 only reach about 0.12. The limit of 0.2 can
        // therefore only be passed if the loud tone, at 0.244, is mixed in. A lower priority
        // number is more important.
        for (var i = 0; i < 40; i++) Play(Tone(5, 100));
        MeasureVolume();
        Play(Tone(5, 8000), priority: 0);
        MeasureVolume();
        Assert.True(MeasureVolume() > 0.2f);
    }

    /// <summary>
    /// The same sound can start several times at once, for example when four numbers count up together. The result must not be four times as loud.
    /// </summary>
    [Fact]
    public void Equal_sounds_are_spread_out_instead_of_added_up()
    {
        var clip = Tone(0.2f);
        var loudest = 0f;
        // Each tone lasts six frames, so up to 24 of them overlap. The peak may still be no more
        // than 2.1 times that of one tone, and no less than one.
        for (var frame = 0; frame < 20; frame++)
        {
            for (var i = 0; i < 4; i++) Play(clip);
            loudest = Math.Max(loudest, MeasureVolume());
        }
        Assert.InRange(loudest, 8000f / short.MaxValue, 2.1f * 8000 / short.MaxValue);
    }

    [Fact]
    public void Sound_restarted_in_every_frame_is_not_cut_off()
    {
        // The handler restarts the sound in each step, and even the first frame must have the full
        // volume, so a restart may not fade in or leave a gap.
        world.Input += Play(Tone(1)).Play;
        for (var frame = 0; frame < 3; frame++) Assert.Equal(8000f / short.MaxValue, MeasureVolume(), 3);
    }

    /// <summary>The audio device keeps requesting samples even while a frame takes a long time.</summary>
    [Fact]
    public void Short_sound_plays_only_once_during_slow_frames()
    {
        var source = Play(Tone(0.1f));
        world.Input += source.Play;
        var sampleCount = 0;
        for (var frame = 0; frame < 10; frame++)
        {
            world.Step();
            // The sound starts only in the first step. Removing the handler again in later frames
            // has no effect.
            world.Input -= source.Play;
            mixer.Update(world);
            // This reads a tenth of a second for each world step of a thirtieth, as a device does
            // when frames come late. The mixer thus reaches the end of the clip before the world
            // does, and must not start it again.
            var buffer = new float[SoundClip.SampleRate / 10 * 2];
            mixer.Read(buffer);
            sampleCount += buffer.Count(static sample => sample != 0) / 2;
        }
        Assert.InRange(sampleCount, 0.1f * SoundClip.SampleRate - 2, 0.1f * SoundClip.SampleRate);
    }

    /// <summary>The old song must fade out even if its samples have been released to free memory for other songs.</summary>
    [Fact]
    public void Replaced_music_fades_out_over_a_second()
    {
        var made = 0;
        var song = new SoundClip("song", 20, 1, () =>
        {
            made++;
            return [.. Enumerable.Repeat((short)8000, 20 * SoundClip.SampleRate)];
        });
        var source = Play(song, loop: true);
        MeasureVolume();
        source.Stop();
        // Making 55 seconds of other samples pushes the song out of memory, which the next line
        // confirms.
        for (var i = 0; i < 5; i++) _ = Tone(11).Samples;
        Assert.Null(song.Ready);
        var volumes = Enumerable.Range(0, 40).Select(_ => MeasureVolume()).ToArray();
        // Index 14 is the 15th frame, half a second into the fade, so about half the volume is
        // left. After 40 frames there must be silence, and made must still be 1: the fade may not
        // render the song again.
        Assert.InRange(volumes[14], 0.4f * 8000 / short.MaxValue, 0.6f * 8000 / short.MaxValue);
        Assert.Equal((0, 1), (volumes[^1], made));
    }

    [Fact]
    public void Every_recipe_makes_a_sound_of_its_length()
    {
        var names = EmbeddedContent.Read("content/sound/sounds.txt", f => f.Lines.SelectMany(l => l.Name.Split(',')).ToArray());
        foreach (var name in names.Append("Sound/RoleSound/hero/hello.mp3"))
        {
            var clip = SoundBook.Get(name);
            Assert.InRange(clip.Length, 0.02f, 8);
            // The length matches the plain sample count, so clips hold a single channel.
            Assert.Equal(clip.Length, clip.Samples.Length / (float)SoundClip.SampleRate, 2);
            // The cast to int matters, because Math.Abs throws for short.MinValue.
            Assert.True(clip.Samples.Max(s => Math.Abs((int)s)) > 3000, $"{name} is silent");
            Assert.True(Math.Abs((int)clip.Samples[^1]) < 50, $"{name} ends with a click");
        }
    }

    [Fact]
    public void Songs_have_no_errors_and_the_length_of_their_bars()
    {
        var faults = new Diagnostics();
        foreach (var path in EmbeddedContent.Below("content/sound/").Where(p => p.EndsWith(".song", StringComparison.Ordinal)))
        {
            var instruments = EmbeddedContent.Read("content/sound/instruments.txt", f => f.Lines.ToDictionary(l => l.Name, Instrument.Read));
            var song = new Song(NodeFile.Parse(EmbeddedContent.Text(path), path, faults), instruments);
            // A song that loops must last at least 40 seconds, others only 5.
            Assert.InRange(song.Length, song.IsLoop ? 40 : 5, 150);
            Assert.All(song.Notes, n => Assert.InRange(n.Start, 0, song.Length));
        }
        // Faults of all songs are collected and checked once at the end.
        Assert.Empty(faults.All);
    }

    const string Tune = """
        tempo 60
        swing 0.6
        lead I
        part I
          chords C
          flute
            C4
        part A
          chords Am,D F+dim
          flute v=0.5 to=0.1
            A4,B4 - . C5? . . . .
          harp low=G3
            1 3 . . 1/2 . . .
          drums
            k . . . . . . .
        part B like=A
          flute
            E5 - - - - - - -
        play A B+2
        """;

    [Fact]
    public void Songs_support_intros_swing_and_reused_parts()
    {
        var faults = new Diagnostics();
        var instruments = EmbeddedContent.Read("content/sound/instruments.txt", f => f.Lines.ToDictionary(l => l.Name, Instrument.Read));
        var song = new Song(NodeFile.Parse(Tune, "tune", faults), instruments);
        Assert.Empty(faults.All);
        // A bar has eight steps of half a second each, so it takes four seconds. The song has an intro of one bar, and then repeats two parts of two
        // bars each.
        Assert.Equal((4, 20), (song.LoopStart, song.Length));
        Note[] Of(string name, float from, float to) =>
            [.. song.Notes.Where(n => n.Instrument == instruments[name] && n.Start >= from && n.Start < to).OrderBy(n => n.Start)];
        var flute = Of("flute", 4, 8);
        // With a swing of 0.6, each pair of steps splits its second into 0.6 and 0.4. A4 and B4
        // share the first step, so B4 starts at 4.3. It is held through the second step and lasts
        // 0.3 + 0.4 = 0.7. C5 is in the fourth step, at 4 + 1 + 0.6 = 5.6.
        Assert.Equal([4, 4.3f, 5.6f], flute.Select(n => n.Start));
        Assert.Equal([Pitch.FrequencyOf(57), Pitch.FrequencyOf(59), Pitch.FrequencyOf(60)], flute.Select(n => n.Pitch));
        Assert.Equal(0.7f, flute[1].Length, 3);
        Assert.True(flute[2].Volume < flute[0].Volume * 0.6f);
        // The harp plays an A (45) and an E (52) for the chord A minor. Half a bar later, it plays an A (45) and a D (50) for D major.
        Assert.Equal([Pitch.FrequencyOf(45), Pitch.FrequencyOf(52), Pitch.FrequencyOf(45), Pitch.FrequencyOf(50)], Of("harp", 4, 8).Select(n => n.Pitch).Take(4));
        // Part B starts at 12, after the intro and the two bars of A. Its E5 (64) is raised by B+2
        // to 66 and held for the bar, so there is a single note. The drums come from A through
        // like=A and must not be transposed.
        Assert.Equal(Pitch.FrequencyOf(66), Assert.Single(Of("flute", 12, 16)).Pitch);
        Assert.Equal(instruments["drum_k"].Pitch, Assert.Single(Of("drum_k", 12, 16)).Pitch);
    }

    /// <summary>
    /// Notes can ring on into the loop's first bar, both from the intro and from the loop's last bar. The first bar must sound the same in both
    /// cases, so that the loop has no audible start.
    /// </summary>
    [Fact]
    public void Song_loops_without_a_click()
    {
        var instruments = EmbeddedContent.Read("content/sound/instruments.txt", f => f.Lines.ToDictionary(l => l.Name, Instrument.Read));
        var song = new Song(NodeFile.Parse(Tune, "tune", new Diagnostics()), instruments);
        var samples = song.Render();
        // Index of the position in the first pass that corresponds to the end of the render, times
        // two for stereo. Counting back from both places, the values may differ by at most a
        // twentieth of the peak.
        var back = (int)((song.LoopStart + song.LoopOverlap) * SoundClip.SampleRate) * 2;
        var loudest = samples.Max(s => Math.Abs((int)s));
        Assert.All(Enumerable.Range(1, SoundClip.SampleRate), i => Assert.InRange(samples[^i] - samples[back - i], -loudest / 20, loudest / 20));
        Assert.InRange(samples[0], -50, 50);
    }

    [Fact]
    public void Looping_song_skips_its_intro()
    {
        var clip = new SoundClip("song", 1, 1, () => new short[SoundClip.SampleRate], 0.8f);
        var source = Play(clip, loop: true);
        world.Run(33);
        // 33 frames are 1.1 seconds. The clip ends at 1 and continues from 0.8, which gives 0.9.
        Assert.Equal(0.9, source.Time, 3);
    }

    [Fact]
    public void Wave_files_are_read_and_invalid_ones_are_refused()
    {
        byte[] file = [.. "RIFF"u8, 0, 0, 0, 0, .. "WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0x22, 0x56, 0, 0, 0x44, 0xAC, 0, 0, 2, 0, 16, 0, .. "data"u8, 4, 0, 0, 0, 1, 2, 3, 4];
        var clip = WaveFile.Read("voice", file)!;
        // Each pair of data bytes is one sample with the low byte first, so 1, 2 gives 0x201.
        // Every sample appears twice in the result.
        Assert.Equal([0x201, 0x201, 0x403, 0x403], clip.Samples);
        // The first 30 bytes end before the data chunk.
        Assert.Null(WaveFile.Read("voice", file.AsSpan(0, 30)));
        Assert.Null(WaveFile.Read("voice", "no sound at all"u8));
    }

    /// <summary>
    /// An expected value of 0 means that the text must be refused. Cb5 is a semitone below C5,
    /// which is B4, and a plain number is taken as hertz.
    /// </summary>
    [Theory]
    [InlineData("A4", 440)]
    [InlineData("A+4", 466.164f)]
    [InlineData("Cb5", 493.883f)]
    [InlineData("880", 880)]
    [InlineData("H4", 0)]
    [InlineData("A", 0)]
    public void Pitch_names_are_parsed(string text, float hertz) =>
        Assert.Equal(hertz, Pitch.TryParse(text, out var found) ? found : 0, 2);
}
