import type { Route } from '../../core/navigation/route';
import { comingLater } from '../../core/ui/pages/coming_page';

export const oncologyRoutes: Route[] = [
  comingLater('/oncology', 'Oncologie', 'Oncology'),
  comingLater('/oncology/consult', "Consultation d'oncologie", 'Oncology consultation'),
  comingLater('/oncology/specialists', 'Spécialistes', 'Specialists'),
  comingLater('/oncology/exams', "Centres d'examen", 'Examination centres'),
  comingLater('/oncology/record', "Dossier d'oncologie", 'Oncology record'),
  comingLater('/oncology/education', 'Comprendre', 'Education'),
  comingLater('/oncology/prevention', 'Prévention', 'Prevention'),
  comingLater('/oncology/screening', 'Dépistage', 'Screening'),
  comingLater('/oncology/content', 'Fiche', 'Content'),
  comingLater('/oncology/assess', 'Questionnaires', 'Questionnaires'),
  comingLater('/oncology/treatment', 'Traitement et suivi', 'Treatment and follow-up'),
  comingLater('/oncology/support', 'Soutien', 'Support'),
  comingLater('/oncology/network', "Réseau d'oncologie", 'Oncology network'),
  comingLater('/oncology/pending', 'Tuvela Oncology', 'Tuvela Oncology'),
];
