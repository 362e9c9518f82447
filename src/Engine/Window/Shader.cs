using System.Text;
using Microsoft.Xna.Framework.Graphics;

namespace Engine;

/// <summary>
/// The one program of the graphics card: a textured, tinted corner that can be turned grey. The framework takes effects only as
/// compiled files; for OpenGL these hold plain source text, so the file is written here instead of by a separate compiler.
/// </summary>
static class Shader
{
    const string Vertex = """
        uniform vec4 vs_window[1];
        uniform vec4 posFixup;
        attribute vec4 vs_place, vs_color, vs_texture;
        varying vec4 tint, place;
        void main()
        {
            tint = vs_color;
            place = vs_texture;
            gl_Position = vec4(vs_place.xy * vs_window[0].xy + vs_window[0].zw, 0.0, 1.0);
            gl_Position.y *= posFixup.y;
            gl_Position.xy += posFixup.zw * gl_Position.ww;
        }

        """;

    const string Pixel = """
        #ifdef GL_ES
        precision mediump float;
        #endif
        uniform sampler2D ps_page;
        varying vec4 tint, place;
        void main()
        {
            vec4 pixel = texture2D(ps_page, place.xy);
            float light = dot(pixel.rgb, vec3(0.3, 0.55, 0.15));
            gl_FragColor = vec4(mix(pixel.rgb, vec3(light), place.z), pixel.a) * tint;
        }

        """;

    const string Copy = """
        #ifdef GL_ES
        precision mediump float;
        #endif
        uniform sampler2D ps_page;
        varying vec4 tint, place;
        void main()
        {
            gl_FragColor = texture2D(ps_page, place.xy);
        }

        """;

    public static Effect Compile(GraphicsDevice device) => new(device, File(Pixel, key: 0x5A454D56));

    /// <summary>Takes a picture as it is, which costs a processor that has to draw much less.</summary>
    public static Effect CompileCopy(GraphicsDevice device) => new(device, File(Copy, key: 0x5A454D57));

    static byte[] File(string pixel, int key)
    {
        var stream = new MemoryStream();
        var file = new BinaryWriter(stream);
        file.Write("MGFX"u8);
        file.Write((byte)11); // version of the format
        file.Write((byte)0); // OpenGL
        file.Write(key); // key of the effect, for the framework's cache

        file.Write(1); // constant buffers: name, bytes, then number and place of each parameter
        file.Write("vs_window");
        file.Write((short)16);
        file.Write(1);
        file.Write(0);
        file.Write((short)0);

        file.Write(2); // programs
        Program(isVertex: false, pixel);
        file.Write((byte)1); // samplers: kind, texture and sampler slot, own state, name, parameter
        file.Write((byte)0);
        file.Write((byte)0);
        file.Write((byte)0);
        file.Write(false);
        file.Write("ps_page");
        file.Write((byte)1);
        file.Write((byte)0); // constant buffers
        file.Write((byte)0); // attributes
        Program(isVertex: true, Vertex);
        file.Write((byte)0);
        file.Write((byte)1);
        file.Write((byte)0);
        file.Write((byte)3);
        Attribute("vs_place", VertexElementUsage.Position);
        Attribute("vs_color", VertexElementUsage.Color);
        Attribute("vs_texture", VertexElementUsage.TextureCoordinate);

        file.Write(2); // parameters
        Parameter(EffectParameterClass.Vector, EffectParameterType.Single, "Window", 1, 4);
        file.Write(new byte[16]);
        Parameter(EffectParameterClass.Object, EffectParameterType.Texture2D, "Page", 0, 0);

        file.Write(1); // techniques: name, notes, passes
        file.Write("Draw");
        file.Write(0);
        file.Write(1);
        file.Write("");
        file.Write(0);
        file.Write(1);
        file.Write(0); // name, notes, vertex program, pixel program
        file.Write(false);
        file.Write(false);
        file.Write(false); // no states of its own
        file.Write("MGFX"u8);
        return stream.ToArray();

        void Program(bool isVertex, string source)
        {
            file.Write(isVertex);
            file.Write(nameof(Shader));
            file.Write(isVertex ? nameof(Vertex) : nameof(Pixel)); // for messages only
            var text = Encoding.ASCII.GetBytes(source);
            file.Write(text.Length);
            file.Write(text);
        }

        void Attribute(string name, VertexElementUsage usage)
        {
            file.Write(name);
            file.Write((byte)usage);
            file.Write((byte)0);
            file.Write((short)0);
        }

        void Parameter(EffectParameterClass kind, EffectParameterType type, string name, byte rows, byte columns)
        {
            file.Write((byte)kind);
            file.Write((byte)type);
            file.Write(name);
            file.Write("");
            file.Write(0);
            file.Write(rows);
            file.Write(columns);
            file.Write(0);
            file.Write(0);
        }
    }
}
