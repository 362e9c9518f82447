namespace KZMFramework;

/// <summary>Packs textures that are made at run time into one atlas, each under its name. The atlas only grows.</summary>
public sealed class DynamicTexture
{
    /// <summary>A piece of the atlas: free, filled by one texture, or split in two.</summary>
    public sealed class TextureNode(PixelRect rect)
    {
        public PixelRect rect { get; } = rect;
        public TextureNode? leftNode { get; private set; }
        public TextureNode? rightNode { get; private set; }
        public bool filled { get; private set; }

        public static bool FitsIn(PixelRect a, PixelRect b) => a.Width >= b.Width && a.Height >= b.Height;

        public static bool SameSizeAs(PixelRect a, PixelRect b) => a.Width == b.Width && a.Height == b.Height;

        /// <summary>The first free piece that takes that size, now filled; none when there is no room.</summary>
        public TextureNode? InsertRect(PixelRect wanted)
        {
            if (leftNode is not null)
                return leftNode.InsertRect(wanted) ?? rightNode!.InsertRect(wanted);
            if (filled || !FitsIn(rect, wanted))
                return null;
            filled = SameSizeAs(rect, wanted);
            if (filled)
                return this;
            Split(wanted);
            return leftNode!.InsertRect(wanted);
        }

        void Split(PixelRect wanted)
        {
            var spareWidth = rect.Width - wanted.Width;
            var spareHeight = rect.Height - wanted.Height;
            if (spareWidth > spareHeight)
            {
                leftNode = new(rect with { Width = wanted.Width });
                rightNode = new(rect with { X = rect.X + wanted.Width, Width = spareWidth });
            }
            else
            {
                leftNode = new(rect with { Height = wanted.Height });
                rightNode = new(rect with { Y = rect.Y + wanted.Height, Height = spareHeight });
            }
        }
    }

    readonly TextureNode _textureNode;
    readonly PixelTexture _texture;
    readonly int _border;
    readonly Dictionary<string, Sprite> _dic = [];

    public DynamicTexture(int inWidth, int inHeight, int inBorder)
    {
        _textureNode = new(new(0, 0, inWidth, inHeight));
        _texture = new(nameof(DynamicTexture), inWidth, inHeight);
        _border = inBorder;
        sheet = _texture.ToSprite();
    }

    /// <summary>The whole atlas.</summary>
    public Sprite sheet { get; }

    /// <summary>Does nothing when the name is packed already or there is no room.</summary>
    public void SetTexture(PixelTexture inTexture)
    {
        if (_dic.ContainsKey(inTexture.Name))
            return;
        var withBorder = new PixelRect(0, 0, inTexture.Width + 2 * _border, inTexture.Height + 2 * _border);
        if (_textureNode.InsertRect(withBorder) is not { rect: var place })
            return;
        _texture.Paste(inTexture, new(0, 0, inTexture.Width, inTexture.Height), place.X + _border, place.Y + _border);
        _texture.Apply();
        _dic[inTexture.Name] = _texture.ToSprite(inTexture.Name, place);
    }

    public Sprite? GetSprite(string inTextureName) => _dic.GetValueOrDefault(inTextureName);
}
