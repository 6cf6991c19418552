namespace Client;

/// <summary>A loaded sound on its way between the sound manager and the sources that play it.</summary>
/// <param name="p_clip">None when what was loaded is no sound.</param>
/// <param name="p_loadpath">The asset that has to go back.</param>
/// <param name="p_isformlocal">It is an asset; else it was downloaded.</param>
public sealed record CacheAudioClip(SoundClip? p_clip, string p_filename, string p_loadpath, bool p_isformlocal);
