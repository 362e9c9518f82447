/*
 * Turns the pointer's state into calls on touchable controls. Advance guards Dispatch, which
 * handles wheel, press, move and release in that order. Press picks the control that gets the
 * press and the one that may drag, Move follows the pointer and can take the touch from the first
 * for the second, and Release ends both. The static fields carry this one touch from frame to
 * frame.
 */
using System.Numerics;

namespace Engine;

/// <summary>Brings the pointer's presses and moves to the controls, once a frame before anything else runs.</summary>
static class Touches
{
    /// <summary>A press that moves further than this is a drag.</summary>
    const float DragDistance = 12;

    static Touchable? _pressed,
        _dragged;

    /// <summary>The control that has lost its press to the drag.</summary>
    static Touchable? _robbed;
    /// <summary>
    /// _isInside is what the pressed control was last told, so enter and exit are sent only on a
    /// change.
    /// </summary>
    static bool _isInside,
        _isDragging;
    static Vector2 _start,
        _last;

    public static void Advance()
    {
        try
        {
            Dispatch();
        }
        catch (Exception error)
        {
            Log.Exception(error, "A touch failed");
        }
        // Runs after a failed dispatch too, so the next frame's way is not measured from an older
        // place.
        _last = Pointer.Position;
    }

    static void Dispatch()
    {
        if (Pointer.Wheel != Vector2.Zero)
            TurnWheel();
        if (Pointer.WentDown)
            Press();
        // The frame of the press is left out, as nothing has moved since Press set the start.
        if (Pointer.IsDown && !Pointer.WentDown)
            Move();
        if (Pointer.WentUp)
            Release();
    }

    static void Press()
    {
        (_pressed, _dragged, _isDragging, _isInside) = (null, null, false, true);
        _robbed = null;
        _start = _last = Pointer.Position;
        if (HitTest.At(Pointer.Position) is not [var hit, ..])
            return;
        Pointer.IsTaken = true;
        if (hit.IsLocked)
            return;
        // Climbs from what was hit to the nearest control that wants drags, which may lie above
        // the one that gets the press.
        for (var at = hit.Object; at is not null && _dragged is null; at = at.Parent)
            _dragged = at.Get<Touchable>() is { WantsDrag: true } found ? found : null;
        _pressed = _dragged is { WantsPress: true } ? _dragged : hit.Object.GetInParents<Touchable>();
        _pressed?.OnTouchDown(TouchOn(_pressed));
    }

    static void Move()
    {
        if (!_pressed.Exists())
            _pressed = null;
        if (!_dragged.Exists())
            _dragged = null;
        if (!_isDragging && _dragged is not null && Vector2.Distance(_start, Pointer.Position) > DragDistance)
        {
            _isDragging = true;
            if (_pressed is not null && _pressed != _dragged)
            {
                if (_isInside)
                    _pressed.OnTouchExit(TouchOn(_pressed));
                // The press ends here without a click; _robbed keeps the control for a possible
                // drop in Release.
                _pressed.OnTouchUp(TouchOn(_pressed));
                (_robbed, _pressed) = (_pressed, null);
            }
            _dragged.OnDragStart(TouchOn(_dragged));
        }
        if (_isDragging)
            _dragged?.OnDrag(TouchOn(_dragged));
        if (_pressed is null)
            return;
        var touch = TouchOn(_pressed);
        if (touch.IsInside == _isInside)
            return;
        _isInside = touch.IsInside;
        if (_isInside)
            _pressed.OnTouchEnter(touch);
        else
            _pressed.OnTouchExit(touch);
    }

    static void Release()
    {
        // The fields are cleared before any callback runs, so one that throws leaves no press
        // behind for later frames.
        var (pressed, dragged, isDragging) = (_pressed, _dragged, _isDragging);
        (_pressed, _dragged, _isDragging) = (null, null, false);
        if (isDragging && dragged.Exists())
            dragged.OnDragEnd(TouchOn(dragged));
        if (isDragging && _robbed.Exists() && TouchOn(_robbed).IsInside)
            _robbed.OnDrop();
        if (!pressed.Exists())
            return;
        var touch = TouchOn(pressed);
        pressed.OnTouchUp(touch);
        // What closed or moved away under the finger is not clicked any more.
        if (touch.IsInside && !isDragging && pressed.IsActiveAndEnabled && !pressed.IsLocked)
            pressed.OnClick();
    }

    static void TurnWheel()
    {
        if (HitTest.At(Pointer.Position) is not [{ IsLocked: false } hit, ..])
            return;
        // The wheel is offered upwards until a control answers true.
        for (var at = hit.Object; at is not null; at = at.Parent)
            if (at.Get<Touchable>() is { } found && found.OnWheel(Pointer.Wheel))
                return;
    }

    static Touch TouchOn(Touchable control)
    {
        var canvas = control.GetInParents<Canvas>();
        // Both places are converted with the canvas and object as they stand now, so a control's
        // own movement doesn't count as way.
        var (now, before) = (ToWorld(canvas, Pointer.Position), ToWorld(canvas, _last));
        var place = control.Object.ToLocal(now);
        return new(place, place - control.Object.ToLocal(before), control.Object.Rect?.Contains(now) ?? false);
    }

    static Vector2 ToWorld(Canvas? canvas, Vector2 frame) =>
        canvas is not null ? canvas.ToWorld(frame)
        : Camera.Main is { IsAlive: true } camera ? camera.ToWorld(frame)
        : frame;
}
