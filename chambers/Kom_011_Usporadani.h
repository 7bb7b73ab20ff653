#pragma once

#include "Kom_011_RekuperatorDeskovy.h"

// What is peculiar to the plate heat exchangers of one product line, so that each can be read as a whole.
// This one is for lines that have none.
class TUsporadaniVymeniku {
public:
    using TVymenik = TKomoraRekuperatorDeskovy;
    static const TUsporadaniVymeniku &Dej(int ARada);
    virtual ~TUsporadaniVymeniku() = default;

    virtual int DejTvarKomory(const TVymenik &K) const { return K.PouzitOblouky45->JeZvoleno(); }
    virtual bool JeProvedeniPrave(const TVymenik &) const { return false; }
    virtual void ZkontrolujPolohy(TVymenik &) const {} // of service and drain, after other openings or plates
    virtual void NastavPozadovaneParametry(const TVymenik &, TPozadovaneParametryElementu &) const {}
    virtual void NastavRozmery(TVymenik &) const {}
    virtual void NastavPolohyPropojek(TVymenik &) const {}
    virtual std::unique_ptr<TElementSceny> DejNakres(const TVymenik &) const { return nullptr; }
};
