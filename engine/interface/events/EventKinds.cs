namespace Toybox;

/// <summary>What can happen to a thing on a canvas.</summary>
public enum EventKind
{
    PointerEnter, PointerExit, PointerDown, PointerUp, PointerClick,
    DragPossible, Drag, EndDrag, Drop, Scroll,
    Move, Submit, Cancel, Select, Deselect, UpdateSelected,
}

/// <summary>The directions of a move, in the order in which stored data numbers them.</summary>
public enum MoveDirection { Left, Up, Right, Down, None }

public enum PointerButton { Left, Right, Middle }

/// <summary>A component that one of the event kinds reaches. There is an interface for each kind, with one callback.</summary>
public interface ITakesEvents;

/// <summary>A pointer has come onto the object or something below it.</summary>
public interface ITakesPointerEnter : ITakesEvents { void OnPointerEnter(PointerEvent e); }

/// <summary>A pointer has left the object and everything below it.</summary>
public interface ITakesPointerExit : ITakesEvents { void OnPointerExit(PointerEvent e); }

public interface ITakesPointerDown : ITakesEvents { void OnPointerDown(PointerEvent e); }

/// <summary>The pointer that went down here was released, wherever it is now.</summary>
public interface ITakesPointerUp : ITakesEvents { void OnPointerUp(PointerEvent e); }

/// <summary>The pointer was pressed and released here.</summary>
public interface ITakesPointerClick : ITakesEvents { void OnPointerClick(PointerEvent e); }

/// <summary>The pointer went down here and may begin to drag.</summary>
public interface ITakesDragPossible : ITakesEvents { void OnDragPossible(PointerEvent e); }

/// <summary>The pointer drags; it does so until it is released.</summary>
public interface ITakesDrag : ITakesEvents { void OnDrag(PointerEvent e); }

public interface ITakesEndDrag : ITakesEvents { void OnEndDrag(PointerEvent e); }

/// <summary>Something was dragged here and released.</summary>
public interface ITakesDrop : ITakesEvents { void OnDrop(PointerEvent e); }

public interface ITakesScroll : ITakesEvents { void OnScroll(PointerEvent e); }

/// <summary>The selected object is asked to pass the selection on, or to step its value.</summary>
public interface ITakesMove : ITakesEvents { void OnMove(MoveEvent e); }

public interface ITakesSubmit : ITakesEvents { void OnSubmit(InterfaceEvent e); }

public interface ITakesCancel : ITakesEvents { void OnCancel(InterfaceEvent e); }

public interface ITakesSelect : ITakesEvents { void OnSelect(InterfaceEvent e); }

public interface ITakesDeselect : ITakesEvents { void OnDeselect(InterfaceEvent e); }

/// <summary>Comes once a frame while the object is selected, before moves and submits; using it holds those back.</summary>
public interface ITakesUpdateSelected : ITakesEvents { void OnUpdateSelected(InterfaceEvent e); }
