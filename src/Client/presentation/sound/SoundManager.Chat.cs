namespace Client;

// Plays the voice messages of the chat. They are downloaded once and stored on the device. The music stops while they play.
public sealed partial class SoundManager
{
    const int MAX_SAVE_VOICE_FILE_NUM = 10;
    const string VoiceFolder = "voicetemp/";
    const float DownloadTimeout = 10;

    /// <summary>The paths of the stored voice messages, oldest first.</summary>
    readonly List<string> m_recordSounds = [];
    string m_voiceChat = "";
    bool m_isChatPlaying;

    /// <summary>
    /// Returns the path under which a voice message is stored on the device. Null if the URL does not end with a valid file name. This must be
    /// checked, because the URL comes from another player.
    /// </summary>
    public static string? getChatVoiceFilePath(string voiceurl)
    {
        var name = FileUtils.getFileName(voiceurl);
        return name.AsSpan().IndexOfAny(Path.GetInvalidFileNameChars()) < 0 ? FileUtils.Under(FileUtils.getSaveFilePath() + VoiceFolder, name) : null;
    }

    /// <param name="loadFin">Called when the message starts playing. Not called if the previous request was for the same message, because a repeated
    /// request is ignored.</param>
    public void playChatVoice(string voiceUrl, Action? loadFin)
    {
        if (voiceUrl == m_voiceChat) return;
        m_voiceChat = voiceUrl;
        if (getChatVoiceFilePath(voiceUrl) is not { } path)
        {
            LoggerHelper.Error($"The address of a voice message has no valid file name: {voiceUrl}");
            return;
        }
        var isKnown = m_recordSounds.Contains(path);
        if (!isKnown && m_recordSounds.Count >= MAX_SAVE_VOICE_FILE_NUM)
        {
            FileUtils.delFile(m_recordSounds[0]);
            m_recordSounds.RemoveAt(0);
        }
        WebLoader.Instance.load(isKnown ? "file:///" + path : voiceUrl, answer =>
        {
            if (m_voiceChat != voiceUrl) return;
            if (WaveFile.Read(path, answer.Bytes) is not { } clip)
            {
                LoggerHelper.Error($"A voice message is not a valid sound file: {voiceUrl}");
                return;
            }
            if (!isKnown)
            {
                FileUtils.saveFile(path, answer.Bytes);
                m_recordSounds.Add(path);
            }
            playByChatSource(new CacheAudioClip(clip, path, path, false));
            loadFin?.Invoke();
        }, null, DownloadTimeout);
    }

    void playByChatSource(CacheAudioClip clip)
    {
        m_isChatPlaying = true;
        playByEventSource(m_chatSource, clip, false, false, SoundType.UIEffect, null);
        stopSceneSound();
    }

    /// <summary>Finds the voice messages that are stored on the device, including those from earlier sessions.</summary>
    void FindVoiceMessages()
    {
        var folder = new DirectoryInfo(FileUtils.getSaveFilePath() + VoiceFolder);
        if (folder.Exists) m_recordSounds.AddRange(folder.EnumerateFiles().OrderBy(file => file.LastWriteTimeUtc).Select(file => file.FullName));
    }
}
