import { memo } from 'react';
import { StyleSheet } from 'react-native';
import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { TitreQuiTient } from '../../design/pieces/TitreQuiTient';
import { COULEURS } from '../../design/tokens/colours';
import { TYPO } from '../../design/tokens/type';
import type { LigneTouchee } from '../rules/details-and-filters';
import { laPageDuLivre } from '../rules/distributions';
import { laPageDuBilan } from '../rules/summary';
import { type Detail, PAGES_DE_LA_CARTOGRAPHIE as PAGES, titreDeLaPage, type VueLue } from '../rules/views-and-titles';
import { PageDesAuteurs } from './PageDesAuteurs';
import { PageDesGenres } from './PageDesGenres';
import { PageDesLangues } from './PageDesLangues';
import { PageDesMaisons } from './PageDesMaisons';
import { PageDesPays } from './PageDesPays';
import { PageDuBilan } from './PageDuBilan';
import { PageDuLivre } from './PageDuLivre';
import { type CarteDUnePage, PageDuRecapitulatif } from './PageDuRecapitulatif';
import { PageDuRythme } from './PageDuRythme';
import { PageDuTemps } from './PageDuTemps';

interface Proprietes {
  page: number;
  lue: VueLue;
  largeurDePage: number;
  cartes: readonly CarteDUnePage[];
  recapitulatifApproche: boolean;
  onAllerA: (page: number) => void;
  onVoirTout: (quoi: Detail) => void;
  onOuvrirLivres: (ligne: LigneTouchee) => void;
  onOuvrirLivre: (id: string) => void;
  onOuvrirLeCarnet: () => void;
  onPartagerLeRecapitulatif: () => void;
}

/** A page counts all the books of the view as it draws: it isn't drawn again while the reader turns to others. */
export const PageDeLaCartographie = memo((proprietes: Proprietes) => (
  <>
    <TitreQuiTient role="heading" aria-level={2} style={styles.titre}>
      {titreDeLaPage(proprietes.page, proprietes.lue.vue)}
    </TitreQuiTient>
    <Corps {...proprietes} />
  </>
));

function Corps({
  page,
  lue,
  largeurDePage,
  cartes,
  recapitulatifApproche,
  onVoirTout,
  onOuvrirLivre,
  ...gestes
}: Proprietes) {
  const { vue, periode, d } = lue;
  const communes = { vue, livres: d.livresDeLaVue, largeurDePage, onVoirTout };
  switch (page) {
    case PAGES.bilan:
      return (
        <PageDuBilan
          page={laPageDuBilan(lue)}
          largeurDePage={largeurDePage}
          onOuvrirStatut={(cle, nom) => gestes.onOuvrirLivres({ quoi: 'statut', cle, nom })}
          onAllerVers={(vers) => (vers === 'carnet' ? gestes.onOuvrirLeCarnet() : gestes.onAllerA(PAGES[vers]))}
          onOuvrirLivre={onOuvrirLivre}
        />
      );
    case PAGES.pays:
      return <PageDesPays {...communes} />;
    case PAGES.langues:
      return <PageDesLangues {...communes} />;
    case PAGES.temps:
      return <PageDuTemps {...communes} />;
    case PAGES.genres:
      return <PageDesGenres {...communes} />;
    case PAGES.auteurs:
      return <PageDesAuteurs {...communes} onOuvrirLivre={onOuvrirLivre} />;
    case PAGES.maisons:
      return <PageDesMaisons {...communes} />;
    case PAGES.livre: {
      const choix = d.livreQuiALePlusLaisse;
      const modele = laPageDuLivre({ vue, periode, choix });
      return (
        choix && modele && <PageDuLivre page={modele} livre={choix.livre} onOuvrir={() => onOuvrirLivre(modele.id)} />
      );
    }
    case PAGES.rythme:
      return <PageDuRythme lue={lue} largeurDePage={largeurDePage} />;
    default:
      return (
        <PageDuRecapitulatif
          vue={vue}
          periode={periode}
          cartes={cartes}
          approche={recapitulatifApproche}
          largeurDePage={largeurDePage}
          onAllerA={gestes.onAllerA}
          onPartagerLeRecapitulatif={gestes.onPartagerLeRecapitulatif}
        />
      );
  }
}

const styles = StyleSheet.create({
  titre: {
    ...TYPO.titreDePageDeCartographie,
    marginTop: CARTOGRAPHIE.avantLeTitreDePage,
    color: COULEURS.textePrincipal,
  },
});
