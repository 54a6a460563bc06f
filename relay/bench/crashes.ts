import { randomBytes, randomInt } from 'node:crypto';
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as attendre } from 'node:timers/promises';
import type { Processus } from '../tests/process';
import {
  type Copie,
  commencer,
  copieApres,
  type Dire,
  desLecteurs,
  Faute,
  type Ligne,
  memesCopies,
  restaurer,
  reussir,
} from './phones';

const ARRETS = 100;
const TELEPHONES = 5;

/** Few keys, so that rows are changed and deleted as much as added. */
const unLot = (): Ligne[] =>
  Array.from({ length: randomInt(1, 201) }, () => ({
    t: 'livres',
    cle: `["B-${randomInt(1500)}"]`,
    contenu: randomInt(5) === 0 ? null : { titre: randomBytes(100).toString('hex') },
  }));

/** It never sends again what was acknowledged: what the relay loses stays lost. */
class Telephone {
  lots = 0;
  depots = 0;
  readonly fichiers = new Map<string, Buffer>();
  private finie: Copie = new Map();
  private reconnue: Copie = new Map();
  /** What had no answer yet, and may or may not have been done. */
  private enRoute: { lot?: Ligne[]; fin?: true; fichier?: [string, Buffer] } = {};

  constructor(readonly jeton: string) {}

  private async envoyer(relais: Processus, lot: Ligne[]): Promise<void> {
    this.enRoute = { lot };
    await reussir(relais, '/sauvegarde/envoyer', this.jeton, { lignes: lot });
    this.reconnue = copieApres(this.reconnue, lot);
    this.lots += 1;
  }

  private async terminer(relais: Processus): Promise<void> {
    this.enRoute = { fin: true };
    await reussir(relais, '/sauvegarde/terminer', this.jeton, {});
    this.finie = this.reconnue;
  }

  private async deposer(relais: Processus): Promise<void> {
    const [nom, octets] = [`photo-${randomInt(8)}.jpg`, randomBytes(randomInt(300_000))];
    this.enRoute = { fichier: [nom, octets] };
    const { statut } = await relais.brut('PUT', `/fichiers/${nom}`, this.jeton, octets);
    if (statut !== 200) throw new Faute(`An upload answered ${statut}`);
    this.fichiers.set(nom, octets);
    this.depots += 1;
  }

  async envoyerJusquALArret(relais: Processus): Promise<void> {
    const lot = () => this.envoyer(relais, unLot());
    const gestes = [lot, lot, () => this.terminer(relais), () => this.deposer(relais)];
    try {
      for (;;) await gestes[randomInt(gestes.length)]!();
    } catch (erreur) {
      if (erreur instanceof Faute) throw erreur;
    }
  }

  /** Answers how many of its copies and files are not what they must be. */
  async verifier(relais: Processus): Promise<number> {
    const { lot, fin, fichier } = this.enRoute;
    const retrouvee = await restaurer(relais, this.jeton);
    const constats = [memesCopies(retrouvee, this.finie) || (fin && memesCopies(retrouvee, this.reconnue))];
    if (lot) await this.envoyer(relais, lot);
    await this.terminer(relais);
    constats.push(memesCopies(await restaurer(relais, this.jeton), this.reconnue));

    const lire = async (nom: string) => (await relais.brut('GET', `/fichiers/${nom}`, this.jeton)).octets;
    if (fichier && (await lire(fichier[0])).equals(fichier[1])) this.fichiers.set(...fichier);
    for (const [nom, octets] of this.fichiers) constats.push((await lire(nom)).equals(octets));
    return constats.filter((bon) => !bon).length;
  }
}

const total = (nombres: number[]) => nombres.reduce((somme, nombre) => somme + nombre, 0);

export async function mesurerLesArrets(dire: Dire): Promise<void> {
  const { donnees, jetons, lancer } = desLecteurs(TELEPHONES);
  const telephones = jetons.map((jeton) => new Telephone(jeton));
  let relais = await lancer();
  for (const jeton of jetons) await commencer(relais, jeton);

  let [pertes, restes] = [0, 0];
  for (let arret = 0; arret < ARRETS; arret += 1) {
    const envois = telephones.map((telephone) => telephone.envoyerJusquALArret(relais));
    await Promise.all([...envois, attendre(randomInt(10, 400)).then(() => relais.arreter())]);
    relais = await lancer();
    pertes += total(await Promise.all(telephones.map((telephone) => telephone.verifier(relais))));
    const gardes = total(telephones.map(({ fichiers }) => fichiers.size));
    restes += Math.abs(readdirSync(join(donnees, 'fichiers')).length - gardes);
  }
  await relais.arreter();

  const [lots, depots] = [total(telephones.map((un) => un.lots)), total(telephones.map((un) => un.depots))];
  dire(`Killed ${ARRETS} times, ${lots} batches and ${depots} files acknowledged: ${pertes} lost`, pertes === 0);
  dire(`Files left over on the disk after a restart: ${restes}`, restes === 0);
}
