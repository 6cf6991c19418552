namespace Shared;

/// <summary>The values in the rows of dialogues.</summary>
[PartOf("ScenarioTalkWnd")]
public static class ScenarioTalkDefine
{
    public enum TalkOpenType
    {
        LEFT = 1,
        RIGHT = 2,
        /// <summary>The speaker's thoughts, or a narrator's text.</summary>
        ASIDE = 3,
        TEAMLEADER = 4,
        /// <summary>Despite its name, an entry without text. The dialogue continues immediately.</summary>
        NormalTalk = 5,
        ChangeTalk = 6,
        ShowTitle = 7,
        OpenMove = 8,
        ThreeDSenve = 9,
    }

    public enum TalkEffectType
    {
        OpenEye = 1,
        CloseEye = 2,
    }

    public enum MODETYPE
    {
        HERO = 1,
        MONSTER = 2,
    }

    /// <summary>The action that the speaker's figure plays while the text appears letter by letter.</summary>
    internal const string SpeakAction = "speak";

    /// <summary>
    /// The display mode of a speaker who may be missing from the player's team. If the speaker is missing, a different hero of the team speaks
    /// instead.
    /// </summary>
    internal const int ReplaceableMode = 3;
}
