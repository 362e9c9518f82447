using System.Numerics;

namespace Engine.Tests;

public sealed class LayoutTests : IDisposable
{
    /// <summary>A view whose layout each test writes.</summary>
    public sealed class Sheet : Behaviour, ILayoutView
    {
        public LayoutNodes Nodes = null!;

        public void Bind(LayoutNodes nodes) => Nodes = nodes;
    }

    public LayoutTests()
    {
        Layout.Reset();
        Layout.AddStyles(
            "<Styles looks='night'><Flow name='Row' flow='row'/><Flow name='Column' flow='column'/><Group name='dot' size='10'/><Group name='big' width='30' width.night='40'/></Styles>",
            "styles.xml"
        );
    }

    public void Dispose()
    {
        Layout.Reset();
        Layout.Look = "";
        Layout.Source = static _ => null;
    }

    static Sheet Make(string layout)
    {
        Layout.Source = name => name == nameof(Sheet) ? layout : null;
        return Layout.Create<Sheet>();
    }

    /// <summary>Left, bottom, width and height of all nodes called "a", inside the root.</summary>
    static string Places(Sheet sheet) =>
        string.Join(
            " | ",
            sheet
                .Nodes.List<Rect>("a")
                .Zip(sheet.Nodes.List<SceneObject>("a"))
                .Select(pair =>
                {
                    var corner = sheet.Object.ToLocal(pair.Second.ToWorld(pair.First.Min)) - sheet.Object.Rect!.Min;
                    return FormattableString.Invariant(
                        $"{corner.X:0.#},{corner.Y:0.#} {pair.First.Width:0.#}x{pair.First.Height:0.#}"
                    );
                })
        );

    [Theory]
    [InlineData("<Group size='100 50'><Group name='a' size='20 10'/></Group>", "40,20 20x10")]
    [InlineData(
        "<Group size='100 50'><Group name='a' size='20 10' at='top right' x='-5' y='-5'/></Group>",
        "75,35 20x10"
    )]
    [InlineData("<Group size='100 50'><Group name='a' size='20 10' at='top' pivot='bottom'/></Group>", "40,50 20x10")]
    [InlineData("<Group size='100 50'><Group name='a' margin='10 5 20 15'/></Group>", "10,15 70x30")]
    [InlineData(
        "<Group size='100 50'><Group name='a' width='fill' height='10' at='bottom' margin='10 0'/></Group>",
        "10,0 80x10"
    )]
    [InlineData(
        "<Row size='100 50' gap='5'><Group name='a[]' style='dot'/><Group name='a[]' style='dot'/></Row>",
        "37.5,20 10x10 | 52.5,20 10x10"
    )]
    [InlineData(
        "<Row size='100 50' along='spread' across='start' padding='5'><Group name='a[]' style='dot' repeat='3'/></Row>",
        "5,35 10x10 | 45,35 10x10 | 85,35 10x10"
    )]
    [InlineData(
        "<Row size='100 50' gap='5'><Group name='a[]' style='dot'/><Group name='a[]' width='fill' height='fill'/></Row>",
        "0,20 10x10 | 15,0 85x50"
    )]
    [InlineData(
        "<Row gap='5'><Group name='a[]' style='dot'/><Group name='a[]' style='dot' aside='yes' at='left'/><Group name='a[]' style='dot' active='no'/></Row>",
        "0,0 10x10 | 0,0 10x10 | 0,0 10x10"
    )]
    [InlineData(
        "<Column gap='5' padding='2'><Group name='a[]' style='dot'/><Group name='a[]' size='20 10' margin='0 3 0 0'/></Column>",
        "7,20 10x10 | 2,2 20x10"
    )]
    [InlineData(
        "<Flow flow='grid' columns='2' gap='4 6'><Group name='a[]' style='dot' repeat='3'/></Flow>",
        "0,16 10x10 | 14,16 10x10 | 7,0 10x10"
    )]
    public void Nodes_lie_where_the_layout_says(string layout, string places) =>
        Assert.Equal(places, Places(Make(layout)));

    [Fact]
    public void A_row_follows_what_changes_and_lets_go_of_what_is_moved()
    {
        var sheet = Make("<Row gap='5'><Group name='a[]' style='dot' repeat='3'/></Row>");
        var dots = sheet.Nodes.List<SceneObject>("a");
        dots[1].SetActive(false);
        App.Step();
        Assert.Equal(25, sheet.Object.Rect!.Width);
        dots[0].Position2 += new Vector2(0, 7);
        var moved = dots[0].Position2;
        App.Step();
        Assert.Equal(moved, dots[0].Position2);
    }

    [Fact]
    public void A_look_changes_what_is_made_from_then_on()
    {
        Assert.Equal(30, Make("<Group style='big'/>").Object.Rect!.Width);
        Layout.Look = "night";
        Assert.Equal(40, Make("<Group style='big'/>").Object.Rect!.Width);
    }

    [Fact]
    public void A_copy_is_made_as_the_layout_describes_it()
    {
        var sheet = Make("<Row><Group name='OBJ_cell' size='12 8' active='no'><Group name='OBJ_inner'/></Group></Row>");
        var copy = Layout.Copy(sheet.Nodes.One<SceneObject>("OBJ_cell"));
        Assert.True(copy.IsActive);
        Assert.Equal(("OBJ_cell", "OBJ_inner", 12), (copy.Name, copy.Children[0].Name, copy.Rect!.Width));
        Assert.Same(sheet.Object, copy.Parent);
    }
}
