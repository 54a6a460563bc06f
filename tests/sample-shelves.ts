import type { LivreDEtagere } from '../src/store/rules/records';

export function livreDEtagere(titre: string, champs: Partial<LivreDEtagere> = {}): LivreDEtagere {
  const sansRien = { teinte: null, teinteCouverture: null, auteurs: [], couverture: '', pages: null };
  return { id: titre, titre, etatLecture: 'À lire', envie: false, ...sansRien, ...champs };
}

export function desLivres(combien: number, champs: Partial<LivreDEtagere> = {}): LivreDEtagere[] {
  return Array.from({ length: combien }, (_, rang) => livreDEtagere(`T${rang}`, champs));
}
