using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvex.Content;

/// <summary>A value over seconds, straight from key to key: "0:880 0.1:440". A single number holds for ever.</summary>
[JsonConverter(typeof(Reader))]
internal sealed class Line
{
    private readonly (float Time, float Value)[] _keys;

    private Line((float, float)[] keys) => _keys = keys;

    public float End => _keys[^1].Time;
    public float Last => _keys[^1].Value;

    /// <exception cref="FormatException">The text is no line.</exception>
    public static Line Parse(string text)
    {
        var keys = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(key => key.Split(':') switch
        {
            [var value] => (0f, Number(value)),
            [var time, var value] => (Number(time), Number(value)),
            _ => throw Wrong(text),
        }).ToArray();
        return keys.Length > 0 && keys.Zip(keys.Skip(1)).All(pair => pair.First.Item1 < pair.Second.Item1) ? new(keys) : throw Wrong(text);

        float Number(string part) => float.TryParse(part, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(text);
    }

    public float At(float time)
    {
        var (from, to, part) = Around(time);
        return from + (to - from) * part;
    }

    /// <summary>The same for pitches, which the ear hears as steps of equal ratio.</summary>
    public float GlideAt(float time)
    {
        var (from, to, part) = Around(time);
        return part == 0 || from == to ? from : from * MathF.Pow(to / from, part);
    }

    private (float From, float To, float Part) Around(float time)
    {
        var next = 0;
        while (next < _keys.Length && _keys[next].Time <= time)
            next++;
        if (next == 0 || next == _keys.Length)
            return (_keys[Math.Max(0, next - 1)].Value, 0, 0);
        var (from, to) = (_keys[next - 1], _keys[next]);
        return (from.Value, to.Value, (time - from.Time) / (to.Time - from.Time));
    }

    private static FormatException Wrong(string text) => new($"\"{text}\" is neither a number nor values over seconds, such as \"0:880 0.1:440\"");

    private sealed class Reader : JsonConverter<Line>
    {
        public override Line Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number)
                return new([(0, reader.GetSingle())]);
            try
            {
                return Parse(reader.GetString() ?? "");
            }
            catch (Exception error) when (error is FormatException or InvalidOperationException)
            {
                throw new JsonException(error.Message);
            }
        }

        public override void Write(Utf8JsonWriter writer, Line value, JsonSerializerOptions options) => throw new NotSupportedException();
    }
}
