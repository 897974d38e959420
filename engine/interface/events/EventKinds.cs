namespace Toybox;

/// <summary>The kinds of events for objects on a canvas.</summary>
public enum EventKind
{
    PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick,
    DragPossible, Drag, EndDrag, Drop, Scroll,
    Move, Submit, Cancel, Select, Deselect, UpdateSelected,
}

/// <summary>The directions of a move, numbered as in stored data.</summary>
public enum MoveDirection { Left, Up, Right, Down, None }

public enum PointerButton { Left, Right, Middle }

/// <summary>The base of the interfaces for event kinds. Each kind has an interface with one callback.</summary>
public interface ITakesEvents;

/// <summary>Called when a pointer has come onto the object or anything below it.</summary>
public interface ITakesPointerEnter : ITakesEvents { void OnPointerEnter(PointerEvent e); }

/// <summary>Called when a pointer has left the object and everything below it.</summary>
public interface ITakesPointerExit : ITakesEvents { void OnPointerExit(PointerEvent e); }

public interface ITakesPointerDown : ITakesEvents { void OnPointerDown(PointerEvent e); }

/// <summary>Called when a pointer that was pressed here is released, wherever it is.</summary>
public interface ITakesPointerUp : ITakesEvents { void OnPointerUp(PointerEvent e); }

/// <summary>Called when a pointer was pressed and released here.</summary>
public interface ITakesPointerClick : ITakesEvents { void OnPointerClick(PointerEvent e); }

/// <summary>Called when a pointer was pressed here and may start a drag.</summary>
public interface ITakesDragPossible : ITakesEvents { void OnDragPossible(PointerEvent e); }

/// <summary>Called while a pointer drags, until it is released.</summary>
public interface ITakesDrag : ITakesEvents { void OnDrag(PointerEvent e); }

public interface ITakesEndDrag : ITakesEvents { void OnEndDrag(PointerEvent e); }

/// <summary>Called when something that was dragged is released here.</summary>
public interface ITakesDrop : ITakesEvents { void OnDrop(PointerEvent e); }

public interface ITakesScroll : ITakesEvents { void OnScroll(PointerEvent e); }

/// <summary>Called when the selected object should pass the selection on, or step its value.</summary>
public interface ITakesMove : ITakesEvents { void OnMove(MoveEvent e); }

public interface ITakesSubmit : ITakesEvents { void OnSubmit(InterfaceEvent e); }

public interface ITakesCancel : ITakesEvents { void OnCancel(InterfaceEvent e); }

public interface ITakesSelect : ITakesEvents { void OnSelect(InterfaceEvent e); }

public interface ITakesDeselect : ITakesEvents { void OnDeselect(InterfaceEvent e); }

/// <summary>
/// Called once a frame while the object is selected, before moves and submits; marking the event as used suppresses those.
/// </summary>
public interface ITakesUpdateSelected : ITakesEvents { void OnUpdateSelected(InterfaceEvent e); }
