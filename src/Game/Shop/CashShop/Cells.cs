namespace Zemvora2;

static class Cells
{
    /// <summary>Empties a container that is about to be filled anew.</summary>
    public static void DestroyChildren(this SceneObject container)
    {
        foreach (var child in container.Children.ToArray())
        {
            child.SetActive(false); // or it would hold its place until the frame ends
            child.Destroy();
        }
    }
}
