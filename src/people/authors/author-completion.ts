import { useEffect, useReducer, useRef } from 'react';
import { useGeste } from '../../design/controls/useGeste';
import { chercherPersonne, type PersonneWikidata } from '../../online/encyclopedia/persons';
import { demanderLesAutresLivres } from '../../online/encyclopedia/works-and-genders';
import { tenter } from '../../store/app/attempt';
import { chargerAuteur, enrichirAuteur, garderLesAutresLivres, sourcerLaBiographie } from '../../store/people/persons';
import type { PersonneEnBase } from '../../store/rules/records';
import { net } from '../../store/rules/texts';

/** Who was asked about since the app started. Noted before the request leaves, and forgotten when nobody answers. */
const DEJA_DEMANDES = { personnes: new Set<string>(), oeuvres: new Set<string>() };

function pourLaPremiereFois(demandes: Set<string>, id: string): boolean {
  return !demandes.has(id) && Boolean(demandes.add(id));
}

const aUnTexteSansOrigine = ({ biographie, biographieOrigine }: PersonneEnBase) =>
  net(biographie) !== '' && !biographieOrigine;

/** The store fills only what is empty. True when the record has changed. */
function completer(demandee: PersonneEnBase, trouvee: PersonneWikidata): boolean {
  const { id } = demandee;
  const article = { biographie: trouvee.biographie, articleWikipedia: trouvee.articleFr };
  // Of somebody who is linked already, an empty field may be one that the reader has emptied.
  const faits = net(demandee.wikidata)
    ? article
    : { ...trouvee, ...article, photo: trouvee.portrait, wikidata: trouvee.identifiant };
  const enrichi = tenter(() => enrichirAuteur(id, faits));
  const source = aUnTexteSansOrigine(demandee) && tenter(() => sourcerLaBiographie(id, article));
  return (enrichi.ok && enrichi.remplies.length > 0) || (source !== false && source.ok && source.confirmee);
}

/** Asks the encyclopedias for what the open page of a person lacks, without a word to the reader. */
export function useCompletionDeLAuteur(personne: PersonneEnBase | null, onChange: () => void): void {
  const [, redessiner] = useReducer((dessins: number) => dessins + 1, 0);
  const ouverte = useRef(false);
  useEffect(() => {
    ouverte.current = true;
    return () => {
      ouverte.current = false;
    };
  }, []);

  const chercherLaPersonne = useGeste(async () => {
    if (!personne) return;
    const { id, isni, numeroBnf, nomAffichage, wikidata, biographie } = personne;
    const incomplete = !net(wikidata) || !net(biographie) || aUnTexteSansOrigine(personne);
    if (!incomplete || !pourLaPremiereFois(DEJA_DEMANDES.personnes, id)) return;
    const { etat, personne: trouvee } = await chercherPersonne({ isni, numeroBnf, nomAttendu: nomAffichage });
    const sansSonArticle = trouvee?.articleFr && !trouvee.biographie;
    if (etat === 'hors-reseau' || sansSonArticle) DEJA_DEMANDES.personnes.delete(id);
    // Renamed meanwhile, the record may be somebody else's.
    if (!trouvee || !ouverte.current || chargerAuteur(id)?.nomAffichage !== nomAffichage) return;
    if (!completer(personne, trouvee)) return;
    redessiner();
    onChange();
  });

  const chercherSesLivres = useGeste(async () => {
    if (!personne) return;
    const { id, wikidata, autresLivresLe } = personne;
    if (!net(wikidata) || net(autresLivresLe) || !pourLaPremiereFois(DEJA_DEMANDES.oeuvres, id)) return;
    const reponse = await demanderLesAutresLivres(net(wikidata));
    if (!reponse) DEJA_DEMANDES.oeuvres.delete(id);
    if (reponse && tenter(() => garderLesAutresLivres(id, reponse)).ok) redessiner();
  });

  useEffect(() => {
    chercherLaPersonne();
    chercherSesLivres();
  }, [chercherLaPersonne, chercherSesLivres, personne?.wikidata]);
}
