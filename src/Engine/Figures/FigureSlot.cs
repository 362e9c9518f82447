using System.Numerics;
using static Engine.FigureData;

namespace Engine;

/// <summary>A part of a figure as it shows now: its picture, a child figure, or whatever was put in its place.</summary>
public sealed class FigureSlot
{
    readonly Part _part;
    readonly Figure _figure;
    readonly FigureSlot? _parent;
    readonly SpriteView? _view;
    readonly SceneObject _content;
    CanvasGroup? _fade;
    SceneObject? _display;
    Sprite? _picture;
    float _x,
        _y,
        _scaleX,
        _scaleY,
        _rotation,
        _alpha;
    Color _color = Color.White,
        _shown;

    internal FigureSlot(Part part, Figure figure, FigureSlot? parent)
    {
        (_part, _figure, _parent) = (part, figure, parent);
        Object = new SceneObject(part.Name, parent?.Object ?? figure.Object) { Depth = part.Z };
        _content = Object;
        if (part.Figure != "")
        {
            _content = new SceneObject(part.Figure, Object);
            Child = _content.Add(new Figure { Source = part.Figure });
        }
        else if (part.Picture != "")
        {
            _content = new SceneObject(part.Picture, Object);
            _view = _content.Add(new SpriteView());
        }
        Reset();
    }

    public string Name => _part.Name;

    /// <summary>Moves with the animation; parts that hang below this one are among its children.</summary>
    public SceneObject Object { get; }

    /// <summary>The figure in this slot, which plays labels of its own.</summary>
    public Figure? Child { get; }

    /// <summary>Another picture in place of the slot's own, through all animations; none brings that back.</summary>
    public Sprite? Picture
    {
        get => _picture;
        set
        {
            _picture = value;
            if (_view is not null)
                _view.Sprite = value ?? Assets.Sprite(_part.Picture);
        }
    }

    /// <summary>Multiplies the colour of this slot and of what hangs below it.</summary>
    public Color Color
    {
        get => _color;
        set
        {
            _color = value;
            _figure.Tint();
        }
    }

    /// <summary>Another scene object in place of the slot's own picture; none brings that back. The object before is switched off and stays here.</summary>
    public SceneObject? Display
    {
        get => _display;
        set
        {
            _display?.SetActive(false);
            _display = value;
            if (_content != Object)
                _content.SetActive(value is null);
            if (value is null)
                return;
            value.SetParent(Object, keepWorld: false);
            value.Position = Vector3.Zero;
            value.SetActive(true);
            _fade ??= Object.Add(new CanvasGroup { BlocksTouches = false });
            _fade.Alpha = _shown.A;
        }
    }

    /// <summary>As it stands in the source, before any animation moves it.</summary>
    internal void Reset()
    {
        (_x, _y, _scaleX, _scaleY, _rotation, _alpha) = (0, 0, 1, 1, 0, _part.Alpha);
        ResetLook();
        Place();
    }

    internal void ResetLook()
    {
        Show(_part.Picture);
        Object.SetActive(_part.IsVisible);
    }

    internal void Show(string picture)
    {
        if (_view is not null && _picture is null && _view.Sprite?.Name != picture)
            _view.Sprite = Assets.Sprite(picture);
    }

    internal void Set(Channel channel, float value)
    {
        switch (channel)
        {
            case Channel.X:
                _x = value;
                break;
            case Channel.Y:
                _y = value;
                break;
            case Channel.ScaleX:
                _scaleX = value;
                break;
            case Channel.ScaleY:
                _scaleY = value;
                break;
            case Channel.Rotation:
                _rotation = value;
                break;
            default:
                _alpha = value;
                break;
        }
    }

    internal void Place()
    {
        Object.Position2 = new(_part.X + _x, _part.Y + _y);
        Object.Scale = new(_part.ScaleX * _scaleX, _part.ScaleY * _scaleY);
        Object.Rotation = _part.Rotation + _rotation;
    }

    internal void Tint(Color figure)
    {
        var shown = (_parent?._shown ?? figure) * _color;
        shown = shown.WithAlpha(shown.A * _alpha);
        if (shown == _shown)
            return;
        _shown = shown;
        if (_view is not null)
            _view.Color = shown;
        if (Child is not null)
            Child.Color = shown;
        if (_fade is not null)
            _fade.Alpha = shown.A;
    }

    internal void Sort(string layer, int order)
    {
        if (_view is not null)
            (_view.SortingLayer, _view.SortingOrder) = (layer, order);
        if (Child is not null)
            (Child.SortingLayer, Child.SortingOrder) = (layer, order);
    }
}
