using static Client.GalgameScenarioActor;

namespace Client;

/// <summary>The events of a scenario, such as the story at the start of the game. Its template lists them, one per line.</summary>
public sealed class GalgameScenario : WoxComponent
{
    public const float FrameSeconds = 0.033f;

    [Authored] public List<GalgameEvent> p_event = [];

    public sealed class GalgameEvent
    {
        /// <summary>
        /// The number of the event's step. Events of the same step start together, and the next step waits until all of them are over.
        /// </summary>
        public int index;
        /// <summary>Determines when the event is over. A <see cref="GalgameContinueType"/>.</summary>
        public int continueType;
        /// <summary>The duration in frames, for events that end after a fixed time.</summary>
        public float frame;
        public int action;
        public List<string> args = [];

        /// <summary>
        /// Reads an event such as "2 PLAY_CAPTION 4.5s 12". It consists of the step, the type, the rule for the event's end, and the arguments. The
        /// rule can be a number of seconds, "tap" if the player must tap, or "end" if the event ends on its own.
        /// </summary>
        public static GalgameEvent Parse(string text)
        {
            if (text.Split(' ') is not [var step, var action, var rule, .. var args] || !int.TryParse(step, CultureInfo.InvariantCulture, out var index)
                || !Enum.TryParse<GalgameEventType>(action, out var type))
                throw new FormatException($"expected a step, an action ({string.Join(", ", Enum.GetNames<GalgameEventType>())}) and an end (4.5s, tap or end)");
            var made = new GalgameEvent { index = index, action = (int)type, args = [.. args] };
            made.SetEndCondition(rule);
            return made;
        }

        void SetEndCondition(string rule)
        {
            if (rule.EndsWith('s') && NodeToken.TryParseNumber(rule.AsSpan()[..^1], out var seconds))
                (continueType, frame) = ((int)GalgameContinueType.TIME, seconds / FrameSeconds);
            else continueType = (int)(rule switch
            {
                "tap" => GalgameContinueType.CLICK,
                "end" => GalgameContinueType.WAIT_ANIMATOR,
                _ => throw new FormatException($"expected 4.5s, tap or end, not \"{rule}\""),
            });
        }
    }
}
