import { useEffect, useRef, useState } from 'react';
import { jeterLaPhotoDuCache } from '../../store/files/photos-and-sounds';
import { type LigneDePageLue, lignesDesPagesLues, type ResumeDeLecture, rienNAEteLu } from '../rules/page-text';
import { direSiLonRecopie } from './copying-under-way';
import { leScannerEstLa, scannerDesPages } from './document-scanner';
import { laLectureDePhotoEstPossible, lireUneImageDeTexte } from './image-text';

export function recopierEstPossible(): boolean {
  return leScannerEstLa() && laLectureDePhotoEstPossible();
}

/** No line at all when one page fails. The pictures are deleted either way. */
async function lireLesPages(pages: readonly string[]): Promise<LigneDePageLue[]> {
  try {
    const resumes: ResumeDeLecture[] = [];
    for (const page of pages) resumes.push((await lireUneImageDeTexte(page)).resume);
    return lignesDesPagesLues(resumes);
  } catch {
    return [];
  } finally {
    for (const page of pages) jeterLaPhotoDuCache(page);
  }
}

/** From the photo of a page to the choice of a passage. The last page read is kept as long as its caller shows. */
export function useRecopier() {
  const [etape, setEtape] = useState<'lecture' | 'rien' | 'choix' | null>(null);
  const [{ lignes, tour }, setLecture] = useState<{ lignes: LigneDePageLue[] | null; tour: number }>({
    lignes: null,
    tour: 0,
  });
  /** A reading that was closed, or that another one followed, changes nothing when it ends. */
  const generation = useRef(0);
  useEffect(() => {
    direSiLonRecopie(etape !== null);
    return () => {
      direSiLonRecopie(false);
    };
  }, [etape]);
  return {
    etape,
    lignes,
    tour,
    aUneLecture: lignes !== null,
    async commencer() {
      direSiLonRecopie(true);
      const pages = await scannerDesPages();
      if (!pages) {
        direSiLonRecopie(etape !== null);
        return;
      }
      const laMienne = ++generation.current;
      setEtape('lecture');
      const lues = await lireLesPages(pages);
      if (laMienne !== generation.current) return;
      if (rienNAEteLu(lues)) return setEtape('rien');
      setLecture((avant) => ({ lignes: lues, tour: avant.tour + 1 }));
      setEtape('choix');
    },
    rouvrir() {
      if (lignes) setEtape('choix');
    },
    fermer() {
      generation.current += 1;
      setEtape(null);
    },
  };
}

export type Recopier = ReturnType<typeof useRecopier>;
