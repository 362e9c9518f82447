/*
 * Runs the layout generator in memory on a small class Shop, its layout and a styles file, and
 * compares the errors that come out. Errors does the work for every test: it parses the source,
 * runs LayoutGenerator with the XML files as additional texts, and gathers the generator's errors
 * together with those of compiling the result. An empty list therefore means that the generated
 * code also fits the code that uses it.
 */
extern alias engine;

using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;

namespace Layouts.Tests;

public sealed class GeneratorTests
{
    /// <summary>
    /// The expected messages list names from here, such as "there are: big, Title" and "there are:
    /// space", so a new style or look changes them too.
    /// </summary>
    const string Styles = """
        <Styles looks="space">
          <Colors ink="#7A4A22"/>
          <Flow name="Row" flow="row"/>
          <Text color="ink"/>
          <Text name="big" font="68"/>
          <Text name="Title" style="big" picture="ribbon" picture.space="other"/>
          <Button name="green" picture="green" font="20"/>
        </Styles>
        """;

    /// <summary>
    /// Gives the generator a text under a path without touching the disk. The path matters, as
    /// layouts are known by their file name and errors are told with it.
    /// </summary>
    sealed class File(string path, string text) : AdditionalText
    {
        public override string Path => path;

        public override SourceText GetText(CancellationToken cancellation = default) => SourceText.From(text);
    }

    /// <summary>
    /// The assemblies that the running tests were started with, so that the source can use Engine
    /// and the base library. The ending leaves out Layouts.dll but not a name like
    /// Layouts.Tests.dll.
    /// </summary>
    static readonly MetadataReference[] _references =
    [
        .. ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!)
            .Split(System.IO.Path.PathSeparator)
            .Where(static path => !path.EndsWith("Layouts.dll"))
            .Select(static path => MetadataReference.CreateFromFile(path)),
    ];

    /// <summary>Compiles a class with its layout; the errors, each with its file and line.</summary>
    static string[] Errors(string layout, string members = "", string styles = Styles, string cell = "Cell.xml")
    {
        var source = CSharpSyntaxTree.ParseText(
            $$"""
            using System.Collections.Generic;
            using Engine;
            namespace Game;
            public partial class Shop : Behaviour { {{members}} }
            public partial class Cell : Behaviour { [Word("stage")] public int Stage { get; set; } }
            """,
            path: "Shop.cs"
        );
        // A library needs no Main, so its absence adds no error.
        var compilation = CSharpCompilation.Create(
            "Test",
            [source],
            _references,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable)
        );
        // The generator's own errors come out in mistakes, and result is the compilation with the
        // generated code added. The parameter cell can rename the third file, which then no longer
        // is the layout of Cell.
        CSharpGeneratorDriver
            .Create(
                [new LayoutGenerator().AsSourceGenerator()],
                [
                    new File("styles.xml", styles),
                    new File("Shop.xml", layout),
                    new File(cell, "<Text name=\"TXT_no\"/>"),
                ]
            )
            .RunGeneratorsAndUpdateCompilation(compilation, out var result, out var mistakes);
        // Warnings are dropped. Lines count from 0 in Roslyn, hence the + 1.
        return
        [
            .. mistakes
                .Concat(result.GetDiagnostics())
                .Where(static found => found.Severity == DiagnosticSeverity.Error)
                .Select(static found =>
                    $"{found.Location.GetLineSpan().Path}({found.Location.GetLineSpan().StartLinePosition.Line + 1}): {found.GetMessage()}"
                ),
        ];
    }

    /// <summary>
    /// The types are checked by the compiler: Use assigns each name to a variable of the expected
    /// kind, and a wrong or missing field would be an error. BTN_buy TXT_price names a button and
    /// its label at once, and both _LIST and [] give a List. Item is partial, so its generated
    /// fields join Id. TXT_own is declared by the class itself, so a second, generated one would
    /// clash.
    /// </summary>
    [Fact]
    public void Every_name_becomes_a_field_of_its_kind() =>
        Assert.Empty(
            Errors(
                """
                <Row name="OBJ_all">
                  <Title name="TXT_title" text="T"/>
                  <Button name="BTN_buy TXT_price" style="green" text=""/>
                  <Image name="IMG_star_LIST" repeat="3" picture="star"/>
                  <Group name="_cells[]"/>
                  <Group name="CLS_item_LIST" record="Item" repeat="2"><Text name="TXT_count"/></Group>
                  <Cell name="CELL_first" stage="3"/>
                  <Text name="TXT_own"/>
                </Row>
                """,
                """
                Label? TXT_own;
                public partial class Item { public int Id; }
                public void Use()
                {
                    SceneObject all = OBJ_all; Label title = TXT_title, price = TXT_price; Button buy = BTN_buy;
                    List<Image> stars = IMG_star_LIST; List<SceneObject> cells = _cells;
                    Item item = CLS_item_LIST[0]; SceneObject self = item.OBJ_self; Label count = item.TXT_count; item.Id = 1;
                    Label number = CELL_first.TXT_no; Label? own = TXT_own;
                }
                """
            )
        );

    [Theory]
    [InlineData("<Row>\n<Buton/>\n</Row>", "Shop.xml(2): There is no element 'Buton'; did you mean 'Button'?")]
    [InlineData("<Row>\n<Text txt='a'/>\n</Row>", "Shop.xml(2): Text doesn't understand 'txt'; did you mean 'text'?")]
    [InlineData("<Text\n style='huge'/>", "Shop.xml(1): There is no style 'huge' for Text; there are: big, Title")]
    [InlineData("<Text font='large'/>", "Shop.xml(1): font=\"large\": expected a number")]
    [InlineData(
        "<Text color='inc'/>",
        "Shop.xml(1): color=\"inc\": expected #RRGGBB, #RRGGBBAA or a colour of the styles"
    )]
    [InlineData("<Row along='middle'/>", "Shop.xml(1): along=\"middle\": expected start, center, end, spread")]
    [InlineData("<Image picture.moon='a'/>", "Shop.xml(1): There is no look 'moon'; there are: space")]
    [InlineData(
        "<Row>\n<Text name='TXT_a'/>\n<Text name='TXT_a'/>\n</Row>",
        "Shop.xml(3): TXT_a is there already in line 2; a list is written TXT_a[]"
    )]
    [InlineData(
        "<Row>\n<Text>\n</Row>",
        "Shop.xml(3): The 'Text' start tag on line 2 position 2 does not match the end tag of 'Row'. Line 3, position 3."
    )]
    public void A_mistake_is_told_with_its_place(string layout, string error) => Assert.Equal([error], Errors(layout));

    /// <summary>
    /// The layout has TXT_prise and the code wants TXT_price. The error comes from the compiler and
    /// points to the C# file, because the misspelt name is valid in the layout itself.
    /// </summary>
    [Fact]
    public void A_node_that_the_code_wants_and_the_layout_lacks_is_an_error() =>
        Assert.Equal(
            ["Shop.cs(4): The name 'TXT_price' does not exist in the current context"],
            Errors("<Text name='TXT_prise'/>", "void Use() => TXT_price.Text = \"\";")
        );

    /// <summary>
    /// The layout has no Button, yet the wrong word in the Button style is found, with its line in
    /// styles.xml.
    /// </summary>
    [Fact]
    public void Styles_are_read_even_when_nothing_uses_them() =>
        Assert.Equal(
            ["styles.xml(2): Button doesn't understand 'fond'; did you mean 'font'?"],
            Errors("<Text/>", styles: "<Styles>\n<Button name='a' fond='3'/>\n</Styles>")
        );

    [Fact]
    public void Two_layouts_of_one_name_are_a_mistake_that_names_both()
    {
        // The third file takes the place of Cell.xml here. The folder does not count, so
        // Other/Shop.xml is also a layout for Shop.
        var errors = Errors("<Text name=\"TXT_title\"/>", cell: "Other/Shop.xml");

        Assert.Contains("two layouts named Shop: Shop.xml and Other/Shop.xml", Assert.Single(errors));
    }
}
