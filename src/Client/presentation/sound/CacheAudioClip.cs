namespace Client;

/// <summary>A loaded sound. The sound manager provides it to an audio source, which returns it after use.</summary>
/// <param name="p_clip">Null if the loaded file is not a sound.</param>
/// <param name="p_loadpath">The path of the asset, which is needed to release it.</param>
/// <param name="p_isformlocal">Whether the sound is one of the game's assets. If not, it was downloaded or generated.</param>
public sealed record CacheAudioClip(SoundClip? p_clip, string p_filename, string p_loadpath, bool p_isformlocal);
