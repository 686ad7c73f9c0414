/**
 * What the registry knows of medicines. Below each active ingredient, with its class and its section in the national
 * list of essential medicines, stand its products: code, brand, strength, form, route, pack, status and maker. The
 * brands and makers are invented.
 */
export const registryMedicines = `
# Paracétamol | Antalgique, antipyrétique | 2.1
PARA-500-CP | Dolokin | 500 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Laboratoires Mosala
PARA-500-GEN | | 500 mg | Comprimé | ORAL | Boîte de 1000 | AMM_VALID | Elonga Génériques
PARA-1000-CP | Dolokin Fort | 1 g | Comprimé | ORAL | Boîte de 8 | AMM_EXPIRED | Laboratoires Mosala
PARA-120-SIR | Dolokin Bébé | 120 mg/5 ml | Sirop | ORAL | Flacon de 100 ml | AMM_VALID | Laboratoires Mosala
PARA-100-SUP | Dolokin Bébé | 100 mg | Suppositoire | RECTAL | Boîte de 10 | AMM_LISTED | Laboratoires Mosala
PARA-1000-INJ | | 10 mg/ml | Solution pour perfusion | INJECTABLE | Flacon de 100 ml | AMM_VALID | Elonga Génériques
# Ibuprofène | Anti-inflammatoire non stéroïdien | 2.1
IBU-400-CP | Ibupolo | 400 mg | Comprimé | ORAL | Boîte de 30 | AMM_VALID | Bilanga Pharma
IBU-100-SUS | Ibupolo | 100 mg/5 ml | Suspension buvable | ORAL | Flacon de 100 ml | AMM_VALID | Bilanga Pharma
# Diclofénac | Anti-inflammatoire non stéroïdien |
DICLO-1-GEL | Diclomabe | 1 % | Gel | CUTANEOUS | Tube de 50 g | AMM_EXPIRED | Bilanga Pharma
DICLO-75-INJ | Diclomabe | 75 mg/3 ml | Solution injectable | INJECTABLE | Boîte de 10 ampoules | AMM_VALID | Bilanga Pharma
# Morphine | Antalgique opioïde | 2.2
MORPH-10-CP | | 10 mg | Comprimé | ORAL | Boîte de 60 | AMM_VALID | Elonga Génériques
# Amoxicilline | Antibiotique, pénicilline | 6.2
AMOX-500-GEL | Amoxilembe | 500 mg | Gélule | ORAL | Boîte de 100 | AMM_VALID | Nkisi Santé
AMOX-250-DIS | Amoxilembe | 250 mg | Comprimé dispersible | ORAL | Boîte de 100 | AMM_VALID | Nkisi Santé
AMOX-250-SUS | | 250 mg/5 ml | Suspension buvable | ORAL | Flacon de 100 ml | AMM_LISTED | Elonga Génériques
# Amoxicilline + acide clavulanique | Antibiotique, pénicilline | 6.2
AMCL-625-CP | Clavulembe | 500 mg + 125 mg | Comprimé | ORAL | Boîte de 14 | AMM_VALID | Nkisi Santé
# Ceftriaxone | Antibiotique, céphalosporine | 6.2
CEFT-1000-INJ | | 1 g | Poudre pour injection | INJECTABLE | Boîte de 10 flacons | AMM_VALID | Elonga Génériques
# Azithromycine | Antibiotique, macrolide | 6.2
AZI-500-CP | Azikongo | 500 mg | Comprimé | ORAL | Boîte de 3 | AMM_VALID | Bilanga Pharma
# Ciprofloxacine | Antibiotique, fluoroquinolone | 6.2
CIPRO-500-CP | | 500 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
CIPRO-3-AUR | Ciprolitoyi | 3 mg/ml | Gouttes auriculaires | AURICULAR | Flacon de 5 ml | AMM_VALID | Bilanga Pharma
# Doxycycline | Antibiotique, tétracycline | 6.2
DOXY-100-CP | | 100 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Tétracycline | Antibiotique, tétracycline | 21.1
TETRA-1-OPH | | 1 % | Pommade ophtalmique | OPHTHALMIC | Tube de 5 g | AMM_VALID | Elonga Génériques
# Cotrimoxazole | Antibiotique, sulfamide | 6.2
COTRI-960-CP | | 800 mg + 160 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Métronidazole | Antibiotique, antiprotozoaire | 6.2
METRO-250-CP | | 250 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
METRO-500-OV | Gynemokili | 500 mg | Ovule | VAGINAL | Boîte de 10 | AMM_EXPIRED | Nkisi Santé
# Artéméther + luméfantrine | Antipaludique | 6.5
AL-20-120-CP | Malakita | 20 mg + 120 mg | Comprimé | ORAL | Boîte de 24 | AMM_VALID | Laboratoires Mosala
AL-20-120-DIS | Malakita Mwana | 20 mg + 120 mg | Comprimé dispersible | ORAL | Boîte de 6 | AMM_VALID | Laboratoires Mosala
# Artésunate | Antipaludique | 6.5
ARTE-60-INJ | | 60 mg | Poudre pour injection | INJECTABLE | Flacon avec solvant | AMM_VALID | Elonga Génériques
# Quinine | Antipaludique | 6.5
QUIN-300-CP | Quinine | 300 mg | Comprimé | ORAL | Boîte de 100 | WITHDRAWN | Elonga Génériques
# Albendazole | Antihelminthique | 6.1
ALB-400-CP | Vermokita | 400 mg | Comprimé à croquer | ORAL | Boîte de 1 | AMM_VALID | Bilanga Pharma
# Fluconazole | Antifongique | 6.3
FLUCO-150-GEL | | 150 mg | Gélule | ORAL | Boîte de 1 | AMM_VALID | Elonga Génériques
# Clotrimazole | Antifongique | 13.1
CLOTRI-1-CR | Clotrimposo | 1 % | Crème | CUTANEOUS | Tube de 20 g | AMM_VALID | Bilanga Pharma
# Amlodipine | Antihypertenseur, inhibiteur calcique | 12.3
AMLO-5-CP | | 5 mg | Comprimé | ORAL | Boîte de 30 | AMM_VALID | Elonga Génériques
AMLO-10-CP | Amlomotema | 10 mg | Comprimé | ORAL | Boîte de 30 | AMM_VALID | Nkisi Santé
# Hydrochlorothiazide | Diurétique | 12.3
HCTZ-25-CP | | 25 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Énalapril | Antihypertenseur, inhibiteur de l'enzyme de conversion | 12.3
ENAL-5-CP | | 5 mg | Comprimé | ORAL | Boîte de 30 | AMM_VALID | Elonga Génériques
# Furosémide | Diurétique | 12.4
FURO-40-CP | | 40 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Acide acétylsalicylique | Antiagrégant plaquettaire | 12.5
AAS-75-CP | Motelema | 75 mg | Comprimé | ORAL | Boîte de 30 | AMM_VALID | Nkisi Santé
# Trinitrine | Dérivé nitré | 12.1
TNT-05-SL | | 0,5 mg | Comprimé sublingual | SUBLINGUAL | Flacon de 30 | AMM_LISTED | Elonga Génériques
# Metformine | Antidiabétique oral | 18.5
METF-500-CP | | 500 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
METF-850-CP | Sukalibien | 850 mg | Comprimé | ORAL | Boîte de 60 | AMM_VALID | Bilanga Pharma
# Insuline humaine rapide | Antidiabétique, insuline | 18.5
INSU-100-INJ | | 100 unités/ml | Solution injectable | INJECTABLE | Flacon de 10 ml | AMM_VALID | Elonga Génériques
# Oméprazole | Inhibiteur de la pompe à protons | 17.1
OME-20-GEL | Omelibumu | 20 mg | Gélule | ORAL | Boîte de 28 | AMM_VALID | Nkisi Santé
# Sels de réhydratation orale | Réhydratation | 17.5
SRO-SACHET | | 20,5 g | Poudre pour solution buvable | ORAL | Sachet pour 1 litre | AMM_VALID | Elonga Génériques
# Sulfate de zinc | Traitement de la diarrhée de l'enfant | 17.5
ZINC-20-DIS | | 20 mg | Comprimé dispersible | ORAL | Boîte de 10 | AMM_VALID | Elonga Génériques
# Salbutamol | Bronchodilatateur | 25.1
SALB-100-INH | Mpemalaye | 100 microgrammes/dose | Suspension pour inhalation | INHALED | Flacon de 200 doses | AMM_VALID | Bilanga Pharma
# Béclométasone | Corticoïde inhalé | 25.1
BECLO-50-NAS | Zolomalaye | 50 microgrammes/dose | Suspension nasale | NASAL | Flacon de 200 doses | AMM_VALID | Bilanga Pharma
# Prednisolone | Corticoïde | 3
PRED-5-CP | | 5 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Loratadine | Antihistaminique | 3
LORA-10-CP | Loramposo | 10 mg | Comprimé | ORAL | Boîte de 10 | AMM_LISTED | Bilanga Pharma
# Sulfate ferreux + acide folique | Antianémique | 10.1
FERF-60-CP | | 60 mg + 0,4 mg | Comprimé | ORAL | Boîte de 100 | AMM_VALID | Elonga Génériques
# Ocytocine | Utérotonique | 22.1
OCYT-10-INJ | | 10 unités/ml | Solution injectable | INJECTABLE | Boîte de 10 ampoules | AMM_VALID | Elonga Génériques
# Lévonorgestrel + éthinylestradiol | Contraceptif oral | 18.3
LEVO-30-CP | Boboto | 0,15 mg + 0,03 mg | Comprimé | ORAL | Plaquette de 28 | AMM_VALID | Nkisi Santé
# Diazépam | Anxiolytique, anticonvulsivant | 5
DIAZ-5-CP | | 5 mg | Comprimé | ORAL | Boîte de 100 | UNVERIFIED | Elonga Génériques
# Doxorubicine | Anticancéreux | 8.2
DOXO-50-INJ | | 50 mg | Poudre pour injection | INJECTABLE | Flacon | AMM_VALID | Elonga Génériques
# Povidone iodée | Antiseptique | 15.1
POVI-10-SOL | Lodisoko | 10 % | Solution | CUTANEOUS | Flacon de 200 ml | AMM_VALID | Laboratoires Mosala
# Charbon activé | Antidote | 4.1
CHARB | | | Poudre | ORAL | Flacon de 50 g | UNVERIFIED | Elonga Génériques
`;

/** The same for everything else that pharmacies sell, by kind; it has no active ingredient. */
export const registryOtherProducts = `
# MEDICAL_DEVICE
DM-SERINGUE-5 | Seringue Nkisi | 5 ml | | | Boîte de 100 | AMM_LISTED | Nkisi Santé
DM-COMPRESSE | Compresses Pete | 10 × 10 cm | | | Boîte de 50 | AMM_LISTED | Nkisi Santé
DM-MOUSTIQUAIRE | Moustiquaire Mpongi | | | | 1 moustiquaire imprégnée | AMM_LISTED | Bilanga Pharma
DM-PRESERVATIF | Préservatifs Bolingo | | | | Boîte de 12 | AMM_VALID | Bilanga Pharma
DM-CHAMBRE | Chambre d'inhalation Mpema | | | | 1 chambre avec masque | UNVERIFIED | Bilanga Pharma
# DIAGNOSTIC
DG-TDR-PALU | Test rapide Malatali | | Cassette | | Boîte de 25 | AMM_VALID | Laboratoires Mosala
DG-GLYCEMIE | Bandelettes Sukatali | | Bandelette | | Boîte de 50 | AMM_LISTED | Bilanga Pharma
DG-GROSSESSE | Test de grossesse Sembo | | Bandelette | | 1 test | AMM_EXPIRED | Nkisi Santé
# SUPPLEMENT
CA-VITC-500 | Vita Ndimo | 500 mg | Comprimé effervescent | ORAL | Tube de 10 | AMM_LISTED | Laboratoires Mosala
CA-SPIRULINE | Spiruline Mayi | 1 g | Comprimé | ORAL | Flacon de 60 | UNVERIFIED | Bilanga Pharma
CA-MORINGA | Moringa Nzete | | Poudre | ORAL | Sachet de 100 g | UNVERIFIED | Bilanga Pharma
# COSMETIC
CO-KARITE | Beurre de karité Mposo | | Crème | CUTANEOUS | Pot de 200 g | UNVERIFIED | Bilanga Pharma
CO-SOLAIRE-50 | Crème solaire Moyi | SPF 50 | Crème | CUTANEOUS | Tube de 50 ml | AMM_LISTED | Nkisi Santé
# OTHER
AU-GEL-HYDRO | Gel hydroalcoolique Pembe | 70 % | Gel | CUTANEOUS | Flacon de 500 ml | AMM_VALID | Laboratoires Mosala
AU-EAU-DIST | Eau distillée | | | | Bidon de 5 litres | WITHDRAWN | Elonga Génériques
`;
