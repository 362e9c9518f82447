namespace Zemvora2.InGame.Handlers.Obstacles;

/// <summary>What a way between gates does with the things that leave it. Unless it creates, they come back.</summary>
public enum Type
{
    None = 0,
    Circulation = 1,
    Create = 2,
}
