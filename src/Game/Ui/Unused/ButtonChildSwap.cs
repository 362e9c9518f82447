/*
 * Keeps two children of a button in opposite states, one active while the other is not, driven by
 * the Pressable on the same object.
 */
namespace Zemvora2;

/// <summary>Shows one child of its button at rest and another under the finger: <c>swaps="OBJ_up OBJ_down"</c>.</summary>
[Control("ChildSwap", Key = "swaps")]
public sealed class ButtonChildSwap : Behaviour
{
    public SceneObject? normal { get; set; }
    public SceneObject? press { get; set; }

    [Word("swaps")]
    public string ChildNames { get; set; } = "";

    protected override void OnCreate()
    {
        // Split keeps empty parts, so a doubled space gives three and leaves both children unset;
        // Show then skips them.
        if (ChildNames.Split(' ') is [var atRest, var pressed])
            (normal, press) = (Object.Find(atRest), Object.Find(pressed));
        ShowNormal();
        Get<Pressable>()?.Pushed += Show;
    }

    public void ShowNormal() => Show(isPushed: false);

    public void ShowPress() => Show(isPushed: true);

    void Show(bool isPushed)
    {
        normal?.SetActive(!isPushed);
        press?.SetActive(isPushed);
    }
}
