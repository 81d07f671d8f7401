import { bareWords } from '@/core/finding'
import { listed } from '../matching/listed'
import { hasWords, hasWordStart, stripPhrases } from '../matching/words'
import { PHRASES } from './phrases'

// What somebody asks of one thing, or tells of it. All these count only as words of their own.

const WORDS = {
  /** Somebody has seen something that others have to know. */
  report: listed(
    `بلغ, ابلغ, نبلغ, ابلاغ, بلاغ, شفت, لقيت, رايت, report a, report an, report that, i saw, i found, i have seen`,
  ),
  when: listed('متي, امتي, تاريخ, when, date'),
  why: listed('ليه, لماذا, why'),
  /** What to do about a danger. */
  remedy: listed(
    `اعمل ايه, نعمل ايه, اعمل فيه ايه, ماذا افعل, نمنع, اتجنب, نتجنب,
    what do i do, what should i do, what do we do, against, prevent, avoid`,
  ),
  /** How much of something is needed. */
  need: listed('لازم, محتاج, محتاجين, نحتاج, مطلوب, need, needed, required, must, should'),
  /** Whether something may be used or done here and now. */
  leave: listed(
    `ينفع, يجوز, ممكن, نبدا, ابدا, اقدر, نقدر, يقدر, نشغل, اشغل, نشتغل, اشتغل, نكمل, ولا لا, مسموح له, مسموح لها,
    may i, may we, can i, can we, can he, can she, is he, is she, should we, should i, allowed to, ok to, okay to, safe to`,
  ),
  /** What was done, and by whom: the records know it, and no rule does. */
  past: listed(
    `مين بيحقق, من يحقق, مين حقق, وصل لفين, وصلت لفين, مين وقع, من وقع, وقع عليه, وقع عليها, مين اعتمد, من اعتمد, مين فحص, من فحص, اخر فحص, اخر معاينه, مين اتدرب, من تدرب, ايه اللي حصل, ماذا حدث, ماذا حصل, ماذا تم,
    who investigated, who investigates, who is investigating, who signed, who approved, who inspected, who checked, who was trained, last inspection, latest inspection, last inspected, what happened, what came of, what became of, what was done`,
  ),
  /** How things are at this moment, which no help can tell. */
  now: listed('دلوقتي, الحين, الان, حاليا, واقف, واقفه, now, at the moment'),
  /** How something stands. */
  state: listed(
    `حاله, حالته, حالتها, نشغل, اشغل, محتاج فحص, محتاجه فحص, محتاج معايره, محتاجه معايره, عليه ايه, عليها ايه, ماله, مالها, اتفحص, اتفحصت, متفحص, متفحصه, موقوف, موقوفه, محظور, محظوره, ممنوع, ممنوعه, ساري, ساريه, سليم, سليمه, متاح, متاحه, شغال, شغاله, جاهز, جاهزه,
    صالح, صالحه, منتهي, منتهيه, تنتهي, ينتهي, هتنتهي, هينتهي, هيخلص, هتخلص, خلصان, خلصانه, خلص, خلصت, انتهت, عطلان, عطلانه, نتيجه, اتصلح, اتصلحت, موهل, معتمد, معتمده, رخصه, رخصته, شهادته,
    استخدم, استخدمه, استخدمها, نستخدم, نستخدمه, نستخدمها, استعمل, نستعمل, can i use, can we use, may i use, may we use, ok to use, okay to use, safe to use,
    inspected, calibrated, checked, wrong with, good, ok, okay, anyone check, need calibration, need inspection, needs calibration, needs inspection,
    state, status, available, free, blocked, suspended, banned, working, valid, expire, expires, expired, expiry, due, approved, ready, result, results, fixed, repaired, licence, license, qualified, trained,
    certified, cleared`,
  ),
}

const bare = (text: string) => bareWords(text).join(' ')

export const asks = (question: string, kind: keyof typeof WORDS) =>
  hasWords(bare(question), WORDS[kind].map(bare))

const TIMES = listed(
  `now, today, still, yet, next, this week, week, month, دلوقتي, الحين, الان, النهارده, اليوم, بكره, لسه, اسبوع, الاسبوع, الشهر, الجاي, الجايه, القادم, القادمه`,
)
const FILLING = listed(
  `عايز, عاوز, ابي, ابغي, اريد, اعرف, هل, هو, هي, ولا, لا, ايه, ليه, ليش, ما, بتاع, بتاعه, بتاعت, بتاعي, بتاعنا, بتوع, هذا, ده, دي,
  مين, عند, عنده, عندها, معاه, معاها, has, have, been, was, were, did, anyone, who, can, may, end, last, which, is, are, the, a, our, my, this, that, what, why, of, to, use, does, do, it, for, s`,
)
/** Of a machine with its code this asks how it stands. "Can a blocked crane be used?" asks for a rule. */
const BE_USED = listed('be used, يمكن استخدام')
const PEOPLE = 'عامل, عمال, worker, people'
/** How the words begin for what a thing has that can run out, and for things of which no single one is named. */
const OF_ANY = listed(
  `شهاد, رخص, فحص, معاير, تامين, معده, معدات, ${PEOPLE}, مقاول, شركه, شركات, تصريح, تصاريح,
  certificate, licence, license, inspection, calibration, insurance, machine, equipment, contractor, company, companies, permit`,
)

export const namesPeople = (text: string) => hasWordStart(bare(text), listed(PEOPLE))

/** What a question of how things stand, or until when, is about. */
export const withoutState = (question: string) =>
  stripPhrases(question, [
    ...WORDS.state,
    ...WORDS.leave,
    ...WORDS.past,
    ...WORDS.now,
    ...WORDS.when,
    ...PHRASES.attention,
    ...TIMES,
    ...FILLING,
    ...(/\p{N}/u.test(question) ? BE_USED : []),
  ])

/** Whose state it asks for: of "the crane's certificate" the crane. */
export const ownerIn = (question: string) =>
  bareWords(withoutState(question))
    .filter((word) => !OF_ANY.some((beginning) => word.startsWith(beginning)))
    .join(' ')
