import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { CarteDuMonde } from '../drawings/CarteDuMonde';
import { BasDePage, type ProprietesDUnePage, Reponse } from '../page-pieces';
import { basDePageDeLaCartographie, MOTS_DU_BAS_DE_PAGE } from '../rules/details-and-filters';
import { laPageDesPays } from '../rules/distributions';
import { livresSans } from '../rules/views-and-titles';
import { LignesABarres } from './rows';

const { carte, detail, hauteurDesLignes } = CARTOGRAPHIE;

export function PageDesPays({ vue, livres, largeurDePage, onVoirTout }: ProprietesDUnePage) {
  const { reponse, tous, lignes, legende } = laPageDesPays({ vue, livres });
  const bas = basDePageDeLaCartographie({
    autres: tous.length - lignes.length,
    motAutres: MOTS_DU_BAS_DE_PAGE.pays,
    sans: livresSans('pays', livres),
    motSans: 'pays',
  });
  return (
    <>
      <Reponse texte={reponse} />
      <CarteDuMonde
        pays={tous}
        vue={vue}
        largeur={largeurDePage}
        lisere={carte.lisere}
        style={{ marginTop: carte.haut }}
      />
      <LignesABarres
        lignes={lignes}
        vue={vue}
        legende={legende}
        largeurDuNom={detail.nom.pays}
        max={hauteurDesLignes.pays}
      />
      <BasDePage lignes={bas} onVoirLeDetail={() => onVoirTout('pays')} />
    </>
  );
}
