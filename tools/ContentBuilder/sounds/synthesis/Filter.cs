namespace Quorvex.Content;

/// <summary>Cuts above, below or around a pitch that may move.</summary>
internal struct Filter
{
    private float _first, _second, _slope, _damping, _scale;

    public float Low { get; private set; }
    public float Band { get; private set; }
    public float High { get; private set; }

    public void Tune(float pitch, float edge)
    {
        _slope = MathF.Tan(MathF.PI * Math.Clamp(pitch, 10, 0.45f * Sound.Rate) / Sound.Rate);
        _damping = 1 / edge;
        _scale = 1 / (1 + _slope * (_slope + _damping));
    }

    public void Run(float sample)
    {
        High = (sample - (_damping + _slope) * _first - _second) * _scale;
        Band = _slope * High + _first;
        Low = _slope * Band + _second;
        _first = _slope * High + Band;
        _second = _slope * Band + Low;
    }
}
