/*
 * Copies the template button once for each developer tool, and loads the scene that a pressed
 * button is named after.
 */
namespace Zemvora2;

/// <summary>Leads to the developers' tools.</summary>
public sealed partial class GalleryTools : KzmUI
{
    protected override void OnCreate()
    {
        foreach (var tool in DevToolScenes.All)
        {
            var button = Layout.Copy(BTN_template.Object, OBJ_tools);
            // OnButtonEvent hands this name to the scene manager, so it has to stay the scene's
            // name, not its title.
            button.Name = tool.Scene;
            button.Get<Label>()!.Text = tool.Title;
            button.SetActive(true);
        }
    }

    public override void OnButtonEvent(Button button)
    {
        if (button == BTN_fake)
            StepRunner.Start(GuestStart.Co_Open(nameof(ESceneType.FakeGameScene)));
        else
            SceneManager.LoadAsync(button.Name);
    }
}
