using Zemvora2.InGame.Layer;

namespace Zemvora2.InGame.Handlers.Others;

/// <summary>Acts for the actors of one kind that belong to the whole stage.</summary>
public abstract class OthersHandler : Handler
{
    public OthersLayer Layer
    {
        get => (OthersLayer)Parent;
        set => Parent = value;
    }
}
