using System.Text.Json;

namespace Zemvora2.Desktop.Tests;

/// <summary>What is on the screen, as the game tells it in the file of --controls.</summary>
sealed record Sight(string Scene, string Popup, bool IsBusy, Sight.Control[] Controls)
{
    public sealed record Control(string View, string Name, int X, int Y);

    public static Sight Read(string file) =>
        File.Exists(file) ? JsonSerializer.Deserialize<Sight>(File.ReadAllText(file))! : new("", "", IsBusy: true, []);

    public override string ToString() =>
        $"{Scene}, popup '{Popup}', {(IsBusy ? "busy" : "idle")}, to click: {string.Join(' ', Controls.Select(static control => $"{control.View}.{control.Name}"))}";

    /// <summary>The first of these that shows, each named as in "TitleSceneMain.BTN_guestLogin".</summary>
    public Control? Find(params string[] names) =>
        names.SelectMany(name => Controls.Where(control => $"{control.View}.{control.Name}" == name)).FirstOrDefault();
}
