using Zemvora2.InGame.Handlers.Others;

namespace Zemvora2.InGame.Object.Others;

/// <summary>An actor that belongs to the whole stage. Its figure is called like its class.</summary>
public abstract class OtherObject : TileObject
{
    protected DragonBonesAnimation dragonBoneObject = null!;

    public OthersHandler? Owner { get; set; }

    protected override void OnCreate()
    {
        dragonBoneObject = AddFigure(GetType().Name);
        dragonBoneObject.Figure.Event += Listen;
    }

    void Listen(Figure figure, string name)
    {
        if (name == DBEvent.TRIGGER)
            OnDragonBoneTriggerEvent(name);
        else if (name == DBEvent.COMPLETE && !figure.IsPlaying)
            OnDragonBoneEvent();
    }

    /// <summary>A label has played to its end.</summary>
    protected abstract void OnDragonBoneEvent();

    /// <summary>A label has come to a marked moment.</summary>
    protected abstract void OnDragonBoneTriggerEvent(string type);
}
