namespace Client;

/// <summary>How things stand with something that goes on for a while.</summary>
public enum ActivityOpenTag { CLOSE, OPEN, PRE, TRIGGER }
