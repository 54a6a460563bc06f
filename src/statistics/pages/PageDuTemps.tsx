import { CARTOGRAPHIE } from '../../design/layout/statistics';
import { DessinDeLaFrise } from '../drawings/DessinDeLaFrise';
import { BasDePage, type ProprietesDUnePage, Reponse } from '../page-pieces';
import { basDePageDeLaCartographie } from '../rules/details-and-filters';
import { laPageDuTemps } from '../rules/timeline';
import { livresSans } from '../rules/views-and-titles';
import { LignesABarres } from './rows';

const { detail, hauteurDesLignes } = CARTOGRAPHIE;

export function PageDuTemps({ vue, livres, largeurDePage, onVoirTout }: ProprietesDUnePage) {
  const { reponse, frise, lignes, legende } = laPageDuTemps({ vue, livres, largeur: largeurDePage });
  const bas = basDePageDeLaCartographie({ sans: livresSans('siecle', livres), motSans: 'date' });
  return (
    <>
      <Reponse texte={reponse} />
      {frise && <DessinDeLaFrise frise={frise} style={{ marginTop: CARTOGRAPHIE.frise.haut }} />}
      <LignesABarres
        lignes={lignes}
        vue={vue}
        legende={legende}
        largeurDuNom={detail.nom.siecle}
        max={hauteurDesLignes.siecles}
      />
      <BasDePage lignes={bas} onVoirLeDetail={() => onVoirTout('siecle')} />
    </>
  );
}
