import { city, province, territory } from './zone_tree';

export const kasai = [
  province(
    'KS',
    'Kasaï',
    city('TSH', 'Tshikapa', 'Dibumba I, Dibumba II, Kanzala, Mabondo, Mbumba'),
    territory('DEK', 'Dekese', { sectors: 'Ikolombe-Isolu, Yaelima' }),
    territory('ILE', 'Ilebo', { sectors: 'Basongo, Malu-Malu, Mapangu, Sud-Banga' }),
    territory('KAM', 'Kamonia', {
      sectors:
        'Bakwa-Nyambi, Bapende, Kasadisadi, Kasaï-Kabambaie, Kasaï-Longatshimo, Kasaï-Lunyeka, Lovua-Longatshimo, Lovua-Lushiku, Tshikapa',
    }),
    territory('LUE', 'Luebo', { sectors: 'Luebo-Kabambaie, Luebo-Lulengele, Luebo-Wedi, Ndjoko-Punda' }),
    territory('MWE', 'Mweka', { chiefdoms: 'Bakuba' }),
  ),
  province(
    'KC',
    'Kasaï-Central',
    city('KAN', 'Kananga', 'Kananga, Katoka, Lukonga, Ndesha, Nganza', {
      Kananga: 'Kamayi, Kamilabi, Malandji, Plateau, Tshinsambi',
      Katoka: 'Katoka I, Katoka II, Katoka III',
    }),
    territory('DEM', 'Demba', {
      sectors: 'Bena-Mamba, Diofwa, Lombelo, Lusonge, Mwanza-Ngoma, Tshibote, Tshibungu',
    }),
    territory('DIB', 'Dibaya', { sectors: 'Dibanda, Dibataie, Kamwandu, Kasangidi, Tshishilu' }),
    territory('DIM', 'Dimbelenge', { sectors: 'Kunduyi, Lubi, Lubudi, Lukibu, Mashala' }),
    territory('KAZ', 'Kazumba', {
      sectors: 'Bulungu, Kafuba, Kavula, Matamba, Mboie, Miao, Muswaswa, Mutefu, Tshitadi',
    }),
    territory('LUI', 'Luiza', {
      sectors: 'Bambaie, Kabelekese, Kalunga, Loatshi, Lueta, Lusanza, Mbushimaie',
    }),
  ),
  province(
    'KE',
    'Kasaï-Oriental',
    city('MBU', 'Mbuji-Mayi', 'Bipemba, Dibindi, Diulu, Kanshi, Muya'),
    territory('KAB', 'Kabeya-Kamwanga', { sectors: 'Kalela, Lac-Mukamba, Mpemba, Ndomba' }),
    territory('KAT', 'Katanda', { sectors: 'Baluba-Lubilanji, Bena-Tshitolo, Mutuayi, Nsangu' }),
    territory('LUP', 'Lupatapata', { sectors: 'Kabala, Mudiba, Mukumbi, Mulenda' }),
    territory('MIA', 'Miabi', { sectors: 'Kakangayi, Movo-Nkatshia, Tshijiba, Tshilundu' }),
    territory('TSH', 'Tshilenge'),
  ),
  province(
    'LO',
    'Lomami',
    city('VKA', 'Kabinda'),
    city('MWE', 'Mwene-Ditu', 'Bondoyi, Musadi, Mwene-Ditu'),
    territory('KAB', 'Kabinda', {
      sectors: 'Baluba-Lubangule, Kabinda, Ludimbi-Lukula, Lufubu-Lomami, Lukashi-Lualu, Vunayi',
    }),
    territory('KAM', 'Kamiji'),
    territory('LUB', 'Lubao'),
    territory('LUI', 'Luilu', { sectors: 'Kanda-Kanda', chiefdoms: 'Kanintshin, Katshisungu, Mulundu' }),
    territory('NGA', 'Ngandajika', {
      sectors: 'Bakwa-Mulumba, Baluba-Shankadi, Kalambayi, Ngandajika, Tshiyamba',
    }),
  ),
  province(
    'SA',
    'Sankuru',
    city('VLU', 'Lusambo'),
    territory('KAT', 'Katako-Kombe'),
    territory('KOL', 'Kole'),
    territory('LOD', 'Lodja'),
    territory('LOM', 'Lomela'),
    territory('LUB', 'Lubefu', { sectors: 'Mondja-Ngandu, Ndjovu, Ngandu-Wuma, Okutu-Basonge' }),
    territory('LUS', 'Lusambo'),
  ),
];
