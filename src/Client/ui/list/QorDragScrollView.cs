namespace Client;

/// <summary>Lets a drag that starts on this node scroll the list around it.</summary>
public sealed class QorDragScrollView : UIDragScroll;
