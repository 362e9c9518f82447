/*
 * Hands derived controllers their engine, which must be given at creation.
 */
namespace Zemvora2;

public abstract class ItemController
{
    public required GameEngine GameEngine { get; init; }
}
