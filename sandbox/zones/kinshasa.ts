import { commune, province } from './zone_tree';

/** The capital is a city and a province at once. */
const communes = [
  commune(
    'CD-KN-BAN',
    'Bandalungwa',
    'Adoula, Bisengo, Kasa-Vubu, Lingwala, Lubudi, Lumumba, Makelele, Tshibangu',
  ),
  commune(
    'CD-KN-BAR',
    'Barumbu',
    'Bitshaku-Tshaku, Funa I, Funa II, Kapinga-Bapu, Kasaï, Libulu, Mozindo, Ndolo, Tshimanga',
  ),
  commune('CD-KN-BUM', 'Bumbu'),
  commune(
    'CD-KN-GOM',
    'Gombe',
    'Batetela, Cliniques, Commerce, Croix-Rouge, Fleuve, Gare, Golf, Haut-Commandement, Lemera, Révolution',
  ),
  commune('CD-KN-KAL', 'Kalamu', 'Immo-Congo, Kauka, Kimbangu, Matonge, Pinzi, Yolo-Nord, Yolo-Sud'),
  commune(
    'CD-KN-KAS',
    'Kasa-Vubu',
    'Anciens-Combattants, Assossa, Katanga, Lodja, Lubumbashi, Onatra, Salongo',
  ),
  commune('CD-KN-KMB', 'Kimbanseke'),
  commune('CD-KN-KNS', 'Kinshasa', 'Aketi, Boyoma, Djalo, Madimba, Mongala, Ngbaka, Pende'),
  commune('CD-KN-KNT', 'Kintambo', 'Itimbiri, Kilimani, Lisala, Lubudi-Luka, Nganda, Salongo, Tshinkela'),
  commune('CD-KN-KSS', 'Kisenso'),
  commune(
    'CD-KN-LEM',
    'Lemba',
    'Commercial, Échangeur, École, Foire, Gombele, Kemi, Kimpwanza, Livulu, Masano, Mbanza-Lemba, Molo, Righini, Salongo',
  ),
  commune(
    'CD-KN-LIM',
    'Limete',
    'Agricole, Funa, Industriel, Kingabwa, Masiala, Mateba, Mbamu, Mfumu-Mvula, Mombele, Mosoko, Ndanu, Nzadi, Résidentiel, Salongo',
  ),
  commune('CD-KN-LIN', 'Lingwala'),
  commune('CD-KN-MAK', 'Makala'),
  commune('CD-KN-MAL', 'Maluku'),
  commune(
    'CD-KN-MAS',
    'Masina',
    'Abattoir, Lokari, Mapela, Nzuzi wa Mbombo, Pelende, Petro-Congo, Sans-Fil, Télévision',
  ),
  commune('CD-KN-MAT', 'Matete'),
  commune(
    'CD-KN-MON',
    'Mont-Ngafula',
    'Cité Verte, Kimbondo, Kimwenza, Mama-Mobutu, Masanga-Mbila, Matadi-Kibala, Matadi-Mayo, Mitendi, Ngansele',
  ),
  commune(
    'CD-KN-NDJ',
    'Ndjili',
    'Quartier 1, Quartier 2, Quartier 3, Quartier 4, Quartier 5, Quartier 6, Quartier 7, Quartier 8, Quartier 9, Quartier 10, Quartier 11, Quartier 12, Quartier 13',
  ),
  commune('CD-KN-NGB', 'Ngaba'),
  commune(
    'CD-KN-NGA',
    'Ngaliema',
    'Anciens-Combattants, Basoko, Binza-Pigeon, Djelo-Binza, Joli-Parc, Kimpe, Kinkenda, Kinsuka-Pêcheur, Lonzo, Lukunga, Manenga, Mama-Yemo, Ngomba-Kikusa, Punda',
  ),
  commune('CD-KN-NGI', 'Ngiri-Ngiri'),
  commune('CD-KN-NSE', 'Nsele', 'Badara, Bibwa, Kinkole, Mikonga, Mpasa I, Mpasa II'),
  commune('CD-KN-SEL', 'Selembao'),
];

export const kinshasa = province('KN', 'Kinshasa', {
  name: 'Kinshasa',
  level: 'CITY',
  code: 'KIN',
  inside: communes,
});
