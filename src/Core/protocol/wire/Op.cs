// Written by scripts/WriteOperations.cs.
namespace Quorvex;

public sealed class Op(short number) : Operation(number)
{
    private Call? spare;

    public override Type Handler => typeof(Action);

    public bool Send(NetworkDefinition net)
    {
        net.Begin(this);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.Handler = (Action?)handler;
        return call;
    }

    private sealed class Call(Op op) : Message(op)
    {
        public Action? Handler;

        public override void Run()
        {
            var handler = Handler;
            Handler = null;
            op.spare = this;
            handler?.Invoke();
        }
    }
}

public sealed class Op<T1>(short number) : Operation(number, Codec<T1>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1>);

    public bool Send(NetworkDefinition net, T1 v1)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.Handler = (Action<T1>?)handler;
        return call;
    }

    private sealed class Call(Op<T1> op) : Message(op)
    {
        public Action<T1>? Handler;
        public T1 V1 = default!;

        public override void Run()
        {
            var handler = Handler;
            var v1 = V1;
            V1 = default!;
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1);
        }
    }
}

public sealed class Op<T1, T2>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2> op) : Message(op)
    {
        public Action<T1, T2>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2) = (V1, V2);
            (V1, V2) = (default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2);
        }
    }
}

public sealed class Op<T1, T2, T3>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3> op) : Message(op)
    {
        public Action<T1, T2, T3>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3) = (V1, V2, V3);
            (V1, V2, V3) = (default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3);
        }
    }
}

public sealed class Op<T1, T2, T3, T4>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4> op) : Message(op)
    {
        public Action<T1, T2, T3, T4>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4) = (V1, V2, V3, V4);
            (V1, V2, V3, V4) = (default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5) = (V1, V2, V3, V4, V5);
            (V1, V2, V3, V4, V5) = (default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6) = (V1, V2, V3, V4, V5, V6);
            (V1, V2, V3, V4, V5, V6) = (default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6, T7>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire, Codec<T7>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6, T7>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6, T7 v7)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        Codec<T7>.Wire.Write(frame, v7);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.V7 = Codec<T7>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6, T7>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6, T7> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6, T7>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;
        public T7 V7 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6, v7) = (V1, V2, V3, V4, V5, V6, V7);
            (V1, V2, V3, V4, V5, V6, V7) = (default!, default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6, v7);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6, T7, T8>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire, Codec<T7>.Wire, Codec<T8>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6, T7, T8>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6, T7 v7, T8 v8)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        Codec<T7>.Wire.Write(frame, v7);
        Codec<T8>.Wire.Write(frame, v8);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.V7 = Codec<T7>.Wire.Read(ref body);
        call.V8 = Codec<T8>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6, T7, T8>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6, T7, T8> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6, T7, T8>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;
        public T7 V7 = default!;
        public T8 V8 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6, v7, v8) = (V1, V2, V3, V4, V5, V6, V7, V8);
            (V1, V2, V3, V4, V5, V6, V7, V8) = (default!, default!, default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6, v7, v8);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6, T7, T8, T9>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire, Codec<T7>.Wire, Codec<T8>.Wire, Codec<T9>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6, T7, T8, T9>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6, T7 v7, T8 v8, T9 v9)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        Codec<T7>.Wire.Write(frame, v7);
        Codec<T8>.Wire.Write(frame, v8);
        Codec<T9>.Wire.Write(frame, v9);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.V7 = Codec<T7>.Wire.Read(ref body);
        call.V8 = Codec<T8>.Wire.Read(ref body);
        call.V9 = Codec<T9>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6, T7, T8, T9>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6, T7, T8, T9> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6, T7, T8, T9>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;
        public T7 V7 = default!;
        public T8 V8 = default!;
        public T9 V9 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6, v7, v8, v9) = (V1, V2, V3, V4, V5, V6, V7, V8, V9);
            (V1, V2, V3, V4, V5, V6, V7, V8, V9) = (default!, default!, default!, default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6, v7, v8, v9);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire, Codec<T7>.Wire, Codec<T8>.Wire, Codec<T9>.Wire, Codec<T10>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6, T7 v7, T8 v8, T9 v9, T10 v10)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        Codec<T7>.Wire.Write(frame, v7);
        Codec<T8>.Wire.Write(frame, v8);
        Codec<T9>.Wire.Write(frame, v9);
        Codec<T10>.Wire.Write(frame, v10);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.V7 = Codec<T7>.Wire.Read(ref body);
        call.V8 = Codec<T8>.Wire.Read(ref body);
        call.V9 = Codec<T9>.Wire.Read(ref body);
        call.V10 = Codec<T10>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;
        public T7 V7 = default!;
        public T8 V8 = default!;
        public T9 V9 = default!;
        public T10 V10 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6, v7, v8, v9, v10) = (V1, V2, V3, V4, V5, V6, V7, V8, V9, V10);
            (V1, V2, V3, V4, V5, V6, V7, V8, V9, V10) = (default!, default!, default!, default!, default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6, v7, v8, v9, v10);
        }
    }
}

public sealed class Op<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>(short number) : Operation(number, Codec<T1>.Wire, Codec<T2>.Wire, Codec<T3>.Wire, Codec<T4>.Wire, Codec<T5>.Wire, Codec<T6>.Wire, Codec<T7>.Wire, Codec<T8>.Wire, Codec<T9>.Wire, Codec<T10>.Wire, Codec<T11>.Wire)
{
    private Call? spare;

    public override Type Handler => typeof(Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>);

    public bool Send(NetworkDefinition net, T1 v1, T2 v2, T3 v3, T4 v4, T5 v5, T6 v6, T7 v7, T8 v8, T9 v9, T10 v10, T11 v11)
    {
        var frame = net.Begin(this);
        Codec<T1>.Wire.Write(frame, v1);
        Codec<T2>.Wire.Write(frame, v2);
        Codec<T3>.Wire.Write(frame, v3);
        Codec<T4>.Wire.Write(frame, v4);
        Codec<T5>.Wire.Write(frame, v5);
        Codec<T6>.Wire.Write(frame, v6);
        Codec<T7>.Wire.Write(frame, v7);
        Codec<T8>.Wire.Write(frame, v8);
        Codec<T9>.Wire.Write(frame, v9);
        Codec<T10>.Wire.Write(frame, v10);
        Codec<T11>.Wire.Write(frame, v11);
        return net.Send(this);
    }

    internal override Message Read(ref ByteReader body, Delegate? handler)
    {
        var call = Interlocked.Exchange(ref spare, null) ?? new(this);
        call.V1 = Codec<T1>.Wire.Read(ref body);
        call.V2 = Codec<T2>.Wire.Read(ref body);
        call.V3 = Codec<T3>.Wire.Read(ref body);
        call.V4 = Codec<T4>.Wire.Read(ref body);
        call.V5 = Codec<T5>.Wire.Read(ref body);
        call.V6 = Codec<T6>.Wire.Read(ref body);
        call.V7 = Codec<T7>.Wire.Read(ref body);
        call.V8 = Codec<T8>.Wire.Read(ref body);
        call.V9 = Codec<T9>.Wire.Read(ref body);
        call.V10 = Codec<T10>.Wire.Read(ref body);
        call.V11 = Codec<T11>.Wire.Read(ref body);
        call.Handler = (Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>?)handler;
        return call;
    }

    private sealed class Call(Op<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11> op) : Message(op)
    {
        public Action<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10, T11>? Handler;
        public T1 V1 = default!;
        public T2 V2 = default!;
        public T3 V3 = default!;
        public T4 V4 = default!;
        public T5 V5 = default!;
        public T6 V6 = default!;
        public T7 V7 = default!;
        public T8 V8 = default!;
        public T9 V9 = default!;
        public T10 V10 = default!;
        public T11 V11 = default!;

        public override void Run()
        {
            var handler = Handler;
            var (v1, v2, v3, v4, v5, v6, v7, v8, v9, v10, v11) = (V1, V2, V3, V4, V5, V6, V7, V8, V9, V10, V11);
            (V1, V2, V3, V4, V5, V6, V7, V8, V9, V10, V11) = (default!, default!, default!, default!, default!, default!, default!, default!, default!, default!, default!);
            Handler = null;
            op.spare = this;
            handler?.Invoke(v1, v2, v3, v4, v5, v6, v7, v8, v9, v10, v11);
        }
    }
}
