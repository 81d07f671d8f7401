/*
 * Finds out which kinds of work, tools, equipment and hazards a text speaks of, in Arabic or
 * English, so that texts can be compared by meaning rather than by wording. LEXICON is flattened
 * once, on loading, into a list of concepts with normalised signs, and conceptsIn looks for those
 * signs in a text normalised the same way. Two further tables lead from activity keys to concepts
 * and from concepts to likely hazards. What passes between these functions is the concept key,
 * which must therefore be unique across all kinds.
 */
import type { LanguageCode } from '@/core/translations'
import { normalizeMatchText } from '../factorSuggest'

/**
 * What work, tools, equipment and hazards are about, whichever language tells of them: an Arabic and an English name, and
 * what gives the concept away in a text. A blank there is the edge of a word.
 */
const LEXICON = {
  WORK: {
    WELDING: ['لحام', 'welding', 'لحام|weld'],
    CUTTING: ['قطع', 'cutting', 'تقطيع| قطع|cutting| cut '],
    GRINDING: ['تجليخ', 'grinding', 'جلخ|تجليخ|grinding'],
    DRILLING: ['تخريم وثقب', 'drilling', 'تخريم|ثقب|خرم|drilling|coring'],
    EXCAVATION: ['حفر', 'excavation', 'حفر|حفريات|خندق|خنادق|excavat|trench|digging'],
    BACKFILL: ['ردم ودك', 'backfilling', 'ردم| دك|backfill|compaction'],
    LIFTING: ['رفع', 'lifting', 'رفع|ونش|كرين|lifting|hoist|rigging|crane'],
    HEIGHT: ['عمل على ارتفاع', 'work at height', 'ارتفاع|سقف|سقفيه|height|roof|elevated'],
    ELECTRICAL: ['أعمال كهرباء', 'electrical work', 'كهرب|كابل|كوابل|لوحه|لوحات|electric|cable|panel|wiring'],
    PIPEWORK: ['مواسير', 'pipework', 'ماسور|مواسير|اتياش|خط مياه|صرف|pipe|piping|duct'],
    CONCRETE: ['خرسانة', 'concrete', 'خرسان| صب |شده خشبيه|concrete|formwork|pour'],
    PAINTING: ['دهان', 'painting', 'دهان|طلاء|painting|coating'],
    DEMOLITION: ['هدم وتكسير', 'demolition', 'هدم|تكسير|demoli|breaking out'],
    MANUAL_HANDLING: ['مناولة يدوية', 'manual handling', 'مناوله|حمل |نقل يدوي|manual handling|carrying'],
    LOADING: ['تحميل وتفريغ', 'loading and unloading', 'تحميل|تفريغ|تنزيل|loading|unloading'],
    CLEANING: ['نظافة', 'cleaning', 'نظافه|تنظيف|cleaning|housekeeping'],
    CONFINED: [
      'مكان مغلق',
      'confined space',
      'مكان مغلق|اماكن مغلقه|خزان|غرفه تفتيش|confined|manhole|tank entry',
    ],
    CHEMICAL_USE: ['مواد كيميائية', 'chemicals', 'كيماو|كيميا|مذيب|chemical|solvent'],
    INSTALLATION: ['تركيب', 'installation', 'تركيب|تثبيت|install|fixing'],
    SITE_ACCESS: ['دخول وخروج الموقع', 'site access', 'دخول|خروج|site entry|access to site|leaving site'],
  },
  TOOL: {
    GRINDER: ['صاروخ', 'angle grinder', 'صاروخ|جلاخه|grinder'],
    DRILL: ['شنيور', 'drill', 'شنيور|دريل|drill'],
    HAMMER_DRILL: ['هيلتي', 'hammer drill', 'هيلتي|hilti|rotary hammer|breaker'],
    HAND_TOOLS: ['عدد يدوية', 'hand tools', 'عدد يدويه|العدد اليدويه|عده يدويه|hand tool'],
    WELDING_MACHINE: ['ماكينة لحام', 'welding machine', 'ماكينه لحام|welding machine|welding set'],
    GAS_CYLINDER: ['أسطوانات غاز', 'gas cylinders', 'اسطوان|انبوبه غاز|cylinder|oxy|acetylene'],
    COMPRESSOR: ['ضاغط هواء', 'compressor', 'كمبروسر|ضاغط|compressor|air hose'],
    GENERATOR: ['مولد', 'generator', 'مولد|generator'],
  },
  EQUIPMENT: {
    MEWP: ['مان ليفت', 'MEWP', 'مان ليفت|منليفت|منصه عمل|سيزر|man lift|manlift|mewp|scissor|boom lift'],
    SCAFFOLD: ['سقالة', 'scaffold', 'سقاله|سقالات|scaffold'],
    LADDER: ['سلم', 'ladder', 'سلم |السلم|سلالم|ladder'],
    VEHICLE: [
      'مركبات ومعدات متحركة',
      'vehicles and mobile plant',
      'سياره|شاحنه|فورك|لودر|حفار|بلدوزر|معدات متحركه|vehicle|truck|forklift|loader|excavator|mobile plant',
    ],
    CRANE: ['ونش', 'crane', 'ونش|كرين|crane'],
  },
  HAZARD: {
    H_FALL: [
      'سقوط الأشخاص',
      'falls of persons',
      'سقوط اف|سقوط الاف|سقوط عمال|سقوط العمال|سقوط اشخاص|سقوط الاشخاص|سقوط شخص|fall of person|falls of person|fall from|falling from|falls from',
    ],
    H_FALLING_OBJECT: [
      'سقوط أدوات ومواد',
      'falling objects',
      'سقوط ادوات|سقوط الادوات|سقوط عدد|سقوط العدد|سقوط المواسير|سقوط مواد|سقوط اجسام|falling object|dropped object',
    ],
    H_ELECTRIC: ['صدمة كهربائية', 'electric shock', 'صدمه كهرب|صعق|electric shock|electrocution'],
    H_FIRE: ['حريق', 'fire', 'حريق|اشتعال|شرر|fire|spark|ignition'],
    H_BURN: ['حروق', 'burns', 'حروق|حرق|burn'],
    H_CUT: ['جروح', 'cuts', 'جروح|قطعيه|laceration| cuts'],
    H_STRUCK: [
      'صدم بالمركبات',
      'struck by vehicles',
      ' صدم |صدم بال|دهس|تصادم|اصطدام|struck|run over|collision',
    ],
    H_COLLAPSE: ['انهيار', 'collapse', 'انهيار|تهدم|collapse|cave'],
    H_NOISE: ['ضوضاء', 'noise', 'ضوضاء|noise'],
    H_DUST: ['أتربة', 'dust', 'اتربه|غبار|dust|silica'],
    H_FUMES: ['أبخرة وغازات', 'fumes and gases', 'ابخره|دخان|fume|vapour|vapor'],
    H_EYE: ['إصابة العين', 'eye injury', 'العين| عين |عيون| eye'],
    H_ERGO: ['إجهاد والتواءات', 'strains', 'التواء|اجهاد|ergonom|strain|sprain'],
    H_SLIP: ['تعثر وانزلاق', 'slips and trips', 'تعثر|انزلاق|slip|trip'],
    H_ROTATING: ['أجزاء دوارة', 'rotating parts', 'دوار|انحشار|rotating|entangle'],
    H_VIBRATION: ['اهتزاز', 'vibration', 'اهتزاز|vibration'],
    H_UTILITY: [
      'المرافق المدفونة',
      'buried services',
      'مدفون|مرافق|تحت الارض|underground|buried|utility strike',
    ],
  },
} as const

/**
 * Follows the top-level groups of LEXICON, so a new group there becomes a kind without a change
 * here.
 */
export type ConceptKind = keyof typeof LEXICON

interface Concept {
  key: string
  kind: ConceptKind
  names: Record<LanguageCode, string>
  /**
   * Pieces of text, any one of which is enough to give the concept away. They are matched as
   * substrings, not as whole words, unless a blank marks an edge.
   */
  signs: string[]
}

/**
 * Signs pass through the same normalisation as the searched text, or a letter spelt in two ways
 * would never meet its sign. It runs on the whole string before the split, so it has to leave the
 * bar between signs alone. The order of LEXICON is kept, and conceptsIn returns its keys in that
 * order.
 */
const CONCEPTS = Object.entries(LEXICON).flatMap(([kind, concepts]) =>
  Object.entries(concepts).map(([key, [ar, en, signs]]): Concept => ({
    key,
    kind: kind as ConceptKind,
    names: { ar, en },
    signs: normalizeMatchText(signs).split('|'),
  })),
)

/** What the activities and factors of a step say of it. */
const ACTIVITY_CONCEPTS: Partial<Record<string, readonly string[]>> = {
  EXCAVATION: ['EXCAVATION'],
  MANUAL_HANDLING: ['MANUAL_HANDLING'],
  LIFTING: ['LIFTING', 'CRANE'],
  WORKING_AT_HEIGHT: ['HEIGHT'],
  HOT_WORK: ['WELDING', 'CUTTING'],
  ISOLATION: ['ELECTRICAL'],
  CHEMICALS: ['CHEMICAL_USE'],
  CONFINED_SPACES: ['CONFINED'],
  SCAFFOLDING: ['SCAFFOLD', 'HEIGHT'],
  ELECTRICAL: ['ELECTRICAL'],
  CONCRETE_MASONRY: ['CONCRETE'],
  STEEL_ERECTION: ['INSTALLATION', 'LIFTING', 'HEIGHT'],
  DEMOLITION: ['DEMOLITION'],
  LADDERS_STAIRWAYS: ['LADDER', 'HEIGHT'],
  VEHICLES: ['VEHICLE'],
  POWER_LINES_UTILITIES: ['ELECTRICAL'],
  GAS_CYLINDERS: ['GAS_CYLINDER'],
  HAND_POWER_TOOLS: ['HAND_TOOLS', 'DRILL', 'GRINDER'],
  FLAMMABLE_LIQUIDS: ['CHEMICAL_USE'],
  SILICA_DUST: ['CUTTING', 'DRILLING'],
  WELDING_FUMES: ['WELDING'],
  ARC_RADIATION: ['WELDING'],
  FLYING_PARTICLES: ['GRINDING', 'CUTTING'],
  MANUAL_LOADS: ['MANUAL_HANDLING'],
  PRESSURE: ['COMPRESSOR'],
}

/** What usually goes wrong with it. */
const CONCEPT_HAZARDS: Partial<Record<string, readonly string[]>> = {
  VEHICLE: ['H_STRUCK'],
  CRANE: ['H_FALLING_OBJECT', 'H_STRUCK'],
  LIFTING: ['H_FALLING_OBJECT', 'H_STRUCK'],
  MEWP: ['H_FALL', 'H_FALLING_OBJECT'],
  SCAFFOLD: ['H_FALL', 'H_FALLING_OBJECT'],
  LADDER: ['H_FALL'],
  HEIGHT: ['H_FALL', 'H_FALLING_OBJECT'],
  GRINDER: ['H_CUT', 'H_EYE', 'H_ELECTRIC', 'H_NOISE', 'H_ROTATING', 'H_FIRE', 'H_VIBRATION', 'H_DUST'],
  GRINDING: ['H_CUT', 'H_EYE', 'H_NOISE', 'H_ROTATING', 'H_FIRE', 'H_DUST'],
  DRILL: ['H_ELECTRIC', 'H_DUST', 'H_NOISE', 'H_VIBRATION', 'H_EYE', 'H_ROTATING'],
  HAMMER_DRILL: ['H_ELECTRIC', 'H_DUST', 'H_NOISE', 'H_VIBRATION', 'H_EYE'],
  DRILLING: ['H_DUST', 'H_NOISE', 'H_EYE'],
  WELDING: ['H_FIRE', 'H_BURN', 'H_FUMES', 'H_EYE', 'H_ELECTRIC'],
  WELDING_MACHINE: ['H_FIRE', 'H_BURN', 'H_FUMES', 'H_EYE', 'H_ELECTRIC'],
  CUTTING: ['H_CUT', 'H_FIRE', 'H_EYE'],
  EXCAVATION: ['H_COLLAPSE', 'H_UTILITY', 'H_FALL'],
  BACKFILL: ['H_COLLAPSE', 'H_STRUCK'],
  ELECTRICAL: ['H_ELECTRIC', 'H_FIRE'],
  GAS_CYLINDER: ['H_FIRE'],
  COMPRESSOR: ['H_NOISE'],
  GENERATOR: ['H_ELECTRIC', 'H_NOISE', 'H_FUMES'],
  MANUAL_HANDLING: ['H_ERGO'],
  LOADING: ['H_ERGO', 'H_STRUCK'],
  CLEANING: ['H_SLIP'],
  CONFINED: ['H_FUMES'],
  CHEMICAL_USE: ['H_FUMES', 'H_BURN'],
  DEMOLITION: ['H_COLLAPSE', 'H_DUST', 'H_NOISE', 'H_FALLING_OBJECT'],
  PAINTING: ['H_FUMES', 'H_FIRE'],
  HAND_TOOLS: ['H_CUT'],
}

/** So common that they alone make no two steps alike. */
const WEAK_CONCEPTS = ['INSTALLATION', 'SITE_ACCESS', 'HAND_TOOLS', 'MANUAL_HANDLING']

export const isWeak = (key: string) => WEAK_CONCEPTS.includes(key)

/**
 * A shared weak concept still counts, but for less: LADDER weighs 1 and HAND_TOOLS 0.4. A key that
 * is not in the lexicon also weighs 1, as only the weak ones are listed.
 */
export const conceptWeight = (key: string) => (isWeak(key) ? 0.4 : 1)

/**
 * Keys without an entry add nothing. Repeats are kept: SCAFFOLDING and WORKING_AT_HEIGHT give
 * SCAFFOLD, HEIGHT, HEIGHT, so a caller that counts must remove them first. The tables hold plain
 * strings, so the compiler does not notice a concept that is misspelt there.
 */
export const conceptsOfKeys = (keys: readonly string[]) => keys.flatMap((key) => ACTIVITY_CONCEPTS[key] ?? [])

/**
 * Works like conceptsOfKeys, one table further on, and keeps repeats too: LADDER and HEIGHT give
 * H_FALL, H_FALL, H_FALLING_OBJECT. Concepts with no usual hazard in the table, such as PIPEWORK,
 * add none.
 */
export const hazardsOfConcepts = (keys: readonly string[]) =>
  keys.flatMap((key) => CONCEPT_HAZARDS[key] ?? [])

/**
 * An unknown key is shown as it is rather than as an empty label.
 */
export const conceptLabel = (key: string, language: LanguageCode) =>
  CONCEPTS.find((concept) => concept.key === key)?.names[language] ?? key

/** The concepts of these kinds, or of all, that a text speaks of. */
export function conceptsIn(text: string, ...kinds: ConceptKind[]) {
  // Single blanks, of which a library has a million, stay as they are.
  const words = normalizeMatchText(text).replace(/[^a-z0-9\u0621-\u064a ]+/g, ' ')
  // The blanks around the text give its first and last word an edge as well: the sign ' cut ' is
  // found in 'cut pipes' but not in 'shortcut'. Runs of blanks are drawn together because
  // punctuation has just been turned into blanks, and a sign of two words such as 'hand tool' has
  // only one between them.
  const searched = ` ${words} `.replace(/ {2,}/g, ' ')
  // One sign is enough, and a concept is returned once however many of its signs occur. A word can
  // give away several concepts: 'drilling' holds the signs of both DRILLING and DRILL, and asking
  // for the kind WORK leaves only the first. Without kinds the whole lexicon is searched; a text
  // without signs gives an empty list.
  return CONCEPTS.filter(
    ({ kind, signs }) =>
      (kinds.length === 0 || kinds.includes(kind)) && signs.some((sign) => searched.includes(sign)),
  ).map(({ key }) => key)
}
