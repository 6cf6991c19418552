namespace Client;

/// <summary>The state of a limited-time activity.</summary>
public enum ActivityOpenTag { CLOSE, OPEN, PRE, TRIGGER }
