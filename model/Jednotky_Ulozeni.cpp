#include "Jednotky.h"

bool TJednotka::Load(TReader &R)
{
    return Tqrv_WithValues::Load(R);
}

bool TJednotka::Save(TWriter &W) const
{
    return Tqrv_WithValues::Save(W);
}
