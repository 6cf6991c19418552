namespace Client;

/// <summary>A loaded sound that the sound manager lends to audio sources.</summary>
/// <param name="p_clip">Null if the loaded file is not a sound.</param>
/// <param name="p_loadpath">The path of the asset to release.</param>
/// <param name="p_isformlocal">Whether the sound is an asset. Otherwise it was downloaded or generated.</param>
public sealed record CacheAudioClip(SoundClip? p_clip, string p_filename, string p_loadpath, bool p_isformlocal);
